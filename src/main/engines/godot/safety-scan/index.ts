export {
  runsInEditor,
  type ScanOptions,
  scanProject,
  type TrustedFiles,
  type TrustedFilesOf,
} from './safety-scan';
