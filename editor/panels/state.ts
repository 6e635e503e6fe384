// What the properties panel remembers between builds.

export const state = {
  /** Id of the open tab. */
  activeTab: 'video',
  /** The tab that stands in the page. */
  _builtTab: '',
  /** Id of the clip that was shown last; none after an empty selection. */
  _ostatniKlip: null as string | null,
  /** Its kind, which an empty selection leaves. */
  _ostatniRodzaj: null as string | null,
};
