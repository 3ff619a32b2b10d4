/** Opens a layer over the whole page. An alarm that rings stays above: nothing but its card silences it. */
export function showLayer(layer: HTMLDialogElement): void {
  layer.showModal();
  const card = document.querySelector<HTMLDialogElement>('.vs-ringcard[open]');
  card?.close();
  card?.showModal();
}
