// Clips that show a widget of a plugin: they hold its settings, and the plugin draws them.
import { followers, followWhole } from '../jobs/refresh/swap';
import { registerClipTimes } from '../model/clips/clip-times';
import { S } from '../model/s';
import { panelKinds } from '../panels/kinds';
import { layered } from '../preview/kinds';
import { blockKinds } from '../timeline/kinds';
import { pluginRows } from '../timeline/menus/clip-menu';
import { linkOwners } from '../timeline/placing/track-clips';
import { canvasSize, clipBox, forgetBoxes } from './clip/box';
import { draw } from './clip/draw';
import { forgetGrounds } from './clip/ground';
import { wszystkie } from './clip/instances';
import { repoint } from './clip/links';
import { beginFilm, forgetLogic, lacking } from './clip/logic';
import { block } from './clip/marks';
import { mediaIds, preloadMedia, replaceMedia, slotChildren } from './clip/media';
import { icon, name, resolve } from './clip/resolve';
import { widgetTimes } from './clip/times';
import { toCompound } from './clip/to-compound';
import { renderProps } from './panel/panel';

function forget(isLive: (clipId: string) => boolean): void {
  forgetLogic(isLive);
  forgetBoxes(isLive);
  forgetGrounds(isLive);
}

function init(): void {
  layered.set('pwidget', { draw, box: clipBox, size: canvasSize, slotChildren, forget });
  blockKinds.set('pwidget', block);
  panelKinds.pwidget = {
    info: (clip) => ({ name: name(clip), icon: icon(clip) }),
    build: renderProps,
  };
  pluginRows.push({
    label: 'ctx.pwToClips',
    tip: 'ctxTip.pwToClips',
    when: ({ clip }) => clip.type === 'pwidget',
    run: toCompound,
  });
  registerClipTimes(widgetTimes);
  linkOwners.push(repoint);
  S.mediaUsers.push(mediaIds);
  followers.push(followWhole(replaceMedia));
}

export const PWidget = { init, resolve, name, wszystkie, beginFilm, lacking, preloadMedia };
