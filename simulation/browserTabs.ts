import type { Player } from './player';
import type { StoryExtension } from './story';

/** The phone is a browser, and its user goes from tab to tab. */
export function browserTabs(others: StoryExtension): StoryExtension {
  /** By tab, what a toast still offers to undo there. */
  const offers = new Map<object, Pick<Player, 'removal' | 'undo'>>();
  return {
    deeds: {
      ...others.deeds,
      async turnToTab(player, which) {
        const { world } = player;
        // What a full disk has refused is only in the tab in which it was entered.
        if (world.isFull || world.wasFull) return;
        const { service, diary } = world;
        offers.set(service, { removal: player.removal, undo: player.undo });
        const isOld = player.isListOld;
        const isNew = await world.turnToTab(which % 3);
        // An answer that comes to a tab out of sight isn't stored.
        if (isOld || isNew || world.diary !== diary) player.readList();
        Object.assign(player, offers.get(world.service) ?? { removal: null, undo: null });
      },
    },
    start: phone => others.start(phone),
    meet(player) {
      // Something has been sent from this browser before.
      player.world.disk.set('vandelorix.phone-id.v1', '"browser"');
      others.meet(player);
    },
    saved: () => others.saved(),
    ended: () => others.ended(),
    send: player => others.send(player),
    check: () => others.check(),
  };
}
