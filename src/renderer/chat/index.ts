export { add, addItem, addStep, clearChat, lastText, showChat } from './chat';
