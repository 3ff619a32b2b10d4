export {
  add,
  addItem,
  addStep,
  clearChat,
  endWelcome,
  type LineKind,
  lastText,
  showChat,
  startChat,
} from './chat';
