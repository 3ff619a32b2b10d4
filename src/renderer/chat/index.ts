export { add, addItem, addStep, clearChat, endWelcome, lastText, showChat } from './chat';
