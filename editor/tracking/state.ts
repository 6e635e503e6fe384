// What tracking remembers while it runs.

export const state = {
  running: false,
  _cancel: false,
};
