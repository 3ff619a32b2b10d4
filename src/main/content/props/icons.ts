/** The picture of each prop, drawn in a box of 64 by 64. The page is dark, so black has a pale edge. */
export const ICONS: Record<string, string> = {
  tree: '<rect x="28" y="36" width="8" height="24" rx="2" fill="#7a4f2b"/><circle cx="21" cy="32" r="12" fill="#3f8a35"/><circle cx="43" cy="32" r="12" fill="#4c9a3f"/><circle cx="32" cy="20" r="15" fill="#5bab4a"/>',
  pine: '<rect x="29" y="50" width="6" height="11" fill="#5a3a20"/><polygon points="32,26 52,52 12,52" fill="#1f5b33"/><polygon points="32,15 48,39 16,39" fill="#2a6f3f"/><polygon points="32,4 43,25 21,25" fill="#348a4e"/>',
  rock: '<rect x="6" y="52" width="52" height="6" rx="3" fill="#5c6067"/><polygon points="10,54 16,28 32,16 50,26 55,54" fill="#8a8d91"/><polygon points="32,16 50,26 38,36" fill="#a9adb2"/><polygon points="16,28 32,16 38,36 24,54 10,54" fill="#979ba0"/>',
  bush: '<circle cx="20" cy="42" r="14" fill="#3f8a35"/><circle cx="45" cy="42" r="14" fill="#4c9a3f"/><circle cx="32" cy="33" r="17" fill="#5bab4a"/><circle cx="24" cy="32" r="3" fill="#d93636"/><circle cx="40" cy="28" r="3" fill="#d93636"/><circle cx="36" cy="43" r="3" fill="#d93636"/>',
  mushroom:
    '<rect x="25" y="34" width="14" height="25" rx="5" fill="#f4e9cf"/><path d="M6 38a26 26 0 0 1 52 0z" fill="#d93636"/><circle cx="20" cy="29" r="4" fill="#fff"/><circle cx="33" cy="21" r="4" fill="#fff"/><circle cx="45" cy="30" r="4" fill="#fff"/>',
  snowman:
    '<circle cx="32" cy="46" r="15" fill="#e8f1fa"/><circle cx="32" cy="25" r="11" fill="#f7fbff"/><path d="M25 3h14v10h5v4H20v-4h5z" fill="#1b1b1b" stroke="#8a93a3"/><circle cx="28" cy="23" r="1.6" fill="#1b1b1b"/><circle cx="36" cy="23" r="1.6" fill="#1b1b1b"/><polygon points="32,26 42,28 32,30" fill="#f08a24"/>',
  fence:
    '<rect x="4" y="26" width="56" height="6" fill="#b07d4a"/><rect x="4" y="42" width="56" height="6" fill="#b07d4a"/><path d="M9 58V20l5-6 5 6v38zM27 58V20l5-6 5 6v38zM45 58V20l5-6 5 6v38z" fill="#9b6b3d"/>',
  bench:
    '<rect x="6" y="16" width="52" height="7" rx="2" fill="#a06c3c"/><rect x="6" y="26" width="52" height="7" rx="2" fill="#a06c3c"/><rect x="4" y="38" width="56" height="6" rx="2" fill="#b98855"/><rect x="11" y="44" width="5" height="14" fill="#68707d"/><rect x="48" y="44" width="5" height="14" fill="#68707d"/>',
  lamp: '<circle cx="32" cy="17" r="15" fill="#ffd27a" opacity="0.35"/><rect x="30" y="22" width="4" height="34" fill="#68707d"/><rect x="22" y="55" width="20" height="5" rx="2" fill="#68707d"/><rect x="25" y="10" width="14" height="13" fill="#ffe9a8"/><polygon points="22,10 32,4 42,10" fill="#68707d"/>',
  crate:
    '<rect x="8" y="8" width="48" height="48" fill="#c08d55"/><path d="M14 44L44 14l6 6-30 30z" fill="#8f5f35"/><rect x="10.5" y="10.5" width="43" height="43" fill="none" stroke="#7a4f2b" stroke-width="5"/>',
  barrel:
    '<path d="M16 6h32c8 16 8 36 0 52H16C8 42 8 22 16 6z" fill="#8a5a30"/><path d="M13 14h38l1 5H12zM10 30h44v5H10zM12 46h40l-1 5H13z" fill="#4b4f55"/>',
  table:
    '<rect x="8" y="18" width="48" height="6" rx="2" fill="#a87745"/><rect x="4" y="38" width="56" height="5" rx="2" fill="#b98855"/><path d="M18 24h6l-6 34h-6zM40 24h6l6 34h-6z" fill="#7a4f2b"/>',
  house:
    '<rect x="42" y="6" width="7" height="18" fill="#9c4b38"/><rect x="11" y="30" width="42" height="28" fill="#f3e3c3"/><polygon points="32,6 60,32 4,32" fill="#b5402f"/><rect x="27" y="41" width="10" height="17" fill="#7a4f2b"/><rect x="15" y="38" width="8" height="8" fill="#a9d8f5"/><rect x="41" y="38" width="8" height="8" fill="#a9d8f5"/>',
  tower:
    '<path d="M14 6h8v6h6V6h8v6h6V6h8v14H14z" fill="#85888d"/><rect x="17" y="20" width="30" height="40" fill="#9a9da2"/><path d="M26 60V48a6 6 0 0 1 12 0v12z" fill="#7a4f2b"/><rect x="30" y="26" width="4" height="11" rx="2" fill="#23262b"/>',
  bridge:
    '<path d="M3 50C16 34 48 34 61 50v7C48 42 16 42 3 57z" fill="#a87745"/><path d="M4 36C16 20 48 20 60 36" fill="none" stroke="#8f5f35" stroke-width="4"/><path d="M7 35v14M19 27v13M32 24v14M45 27v13M57 35v14" stroke="#7a4f2b" stroke-width="4"/>',
  arch: '<rect x="18" y="18" width="28" height="42" fill="#a45cff" opacity="0.8"/><rect x="9" y="18" width="10" height="42" fill="#6a4a9c"/><rect x="45" y="18" width="10" height="42" fill="#6a4a9c"/><rect x="6" y="12" width="52" height="8" fill="#7d5bb0"/><circle cx="14" cy="7" r="4.5" fill="#5ff2ff"/><circle cx="50" cy="7" r="4.5" fill="#5ff2ff"/>',
  sign: '<rect x="14" y="30" width="5" height="30" fill="#7a4f2b"/><rect x="45" y="30" width="5" height="30" fill="#7a4f2b"/><rect x="4" y="10" width="56" height="26" rx="3" fill="#d9b27c"/><text x="32" y="27" font-family="sans-serif" font-size="10" font-weight="bold" text-anchor="middle" textLength="48" fill="#3b2a1a">Welcome!</text>',
  fountain:
    '<rect x="29" y="24" width="6" height="24" fill="#cfd5db"/><path d="M32 20C24 6 14 14 13 30M32 20C40 6 50 14 51 30" fill="none" stroke="#86d0f7" stroke-width="3"/><path d="M18 26h28c-2 7-7 9-14 9s-12-2-14-9z" fill="#dfe3e8"/><rect x="8" y="44" width="48" height="4" fill="#86d0f7"/><path d="M4 47h56l-5 12H9z" fill="#dfe3e8"/>',
  chest:
    '<path d="M6 32V26a14 14 0 0 1 14-14h24a14 14 0 0 1 14 14v6z" fill="#9c6737"/><rect x="6" y="32" width="52" height="24" fill="#8a5a30"/><path d="M14 13h6v43h-6zM44 13h6v43h-6z" fill="#f0bf3c"/><rect x="27" y="27" width="10" height="12" rx="2" fill="#f0bf3c"/><circle cx="32" cy="32" r="2" fill="#5a3a20"/>',
  campfire:
    '<path d="M32 4c3 12 15 16 15 29a15 15 0 0 1-30 0c0-8 5-11 7-18 3 3 4 5 4 8 3-5 4-11 4-19z" fill="#ff7a1f"/><path d="M32 22c2 7 8 9 8 16a8 8 0 0 1-16 0c0-6 6-9 8-16z" fill="#ffd24a"/><path d="M10 46l44 10M54 46L10 56" stroke="#6b4526" stroke-width="6" stroke-linecap="round"/><circle cx="7" cy="57" r="5" fill="#80848a"/><circle cx="32" cy="59" r="4" fill="#80848a"/><circle cx="57" cy="57" r="5" fill="#80848a"/>',
  flag: '<rect x="14" y="8" width="4" height="48" fill="#c3c8ce"/><circle cx="16" cy="7" r="4" fill="#f0bf3c"/><rect x="18" y="12" width="40" height="26" fill="#d93636"/><rect x="18" y="21" width="40" height="8" fill="#fff"/><rect x="7" y="55" width="18" height="5" rx="2" fill="#5c6067"/>',
  cone: '<polygon points="28,6 36,6 50,54 14,54" fill="#ff7a1f"/><polygon points="23.5,22 40.5,22 44.5,36 19.5,36" fill="#fff"/><rect x="6" y="53" width="52" height="6" rx="2" fill="#e0630f"/>',
  car: '<path d="M17 30l6-13h20l9 13z" fill="#d93636"/><path d="M22 29l4-9h15l6 9z" fill="#9fd3f2"/><rect x="4" y="29" width="56" height="16" rx="5" fill="#d93636"/><circle cx="17" cy="46" r="8" fill="#1d1f23"/><circle cx="47" cy="46" r="8" fill="#1d1f23"/><circle cx="17" cy="46" r="3.5" fill="#c3c8ce"/><circle cx="47" cy="46" r="3.5" fill="#c3c8ce"/><rect x="55" y="33" width="5" height="5" fill="#fff4c9"/>',
  ramp: '<polygon points="4,54 44,20 44,54" fill="#ff8a2a"/><rect x="44" y="20" width="16" height="34" fill="#e87512"/><path d="M8 53L44 23" stroke="#fff" stroke-width="4"/>',
  jumppad:
    '<ellipse cx="32" cy="50" rx="28" ry="10" fill="#68707d"/><ellipse cx="32" cy="46" rx="22" ry="7" fill="#4dff88"/><polygon points="32,4 46,20 37,20 37,38 27,38 27,20 18,20" fill="#2fbf5a"/>',
  coin: '<circle cx="32" cy="32" r="27" fill="#ffc93c"/><circle cx="32" cy="32" r="21" fill="none" stroke="#d99a1c" stroke-width="3"/><polygon points="32,17 36.5,27 47,28 39,35.5 41.5,46 32,40.5 22.5,46 25,35.5 17,28 27.5,27" fill="#fff2c4"/>',
  checkpoint:
    '<polygon points="4,52 14,42 50,42 60,52 60,58 4,58" fill="#3ddc6b"/><rect x="42" y="6" width="4" height="42" fill="#c3c8ce"/><polygon points="42,8 42,28 12,18" fill="#2fbf5a"/><path d="M24 50l6 5 11-9" fill="none" stroke="#fff" stroke-width="4"/>',
  spawn:
    '<polygon points="12,34 52,34 62,56 2,56" fill="#3a8dff" stroke="#fff" stroke-width="4"/><circle cx="32" cy="12" r="7" fill="#fff"/><path d="M22 22h20v14h-5v13H27V36h-5z" fill="#fff"/>',
};
