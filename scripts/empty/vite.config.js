/**
 * The output lies outside this folder, where Vite empties it only when told to by `emptyOutDir`.
 */
export default { build: { target: 'chrome70', outDir: '../../dist-bench/empty/dist', emptyOutDir: true } }
