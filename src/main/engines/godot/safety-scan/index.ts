export { runsInEditor, scanProject, type TrustedFilesOf } from './safety-scan';
