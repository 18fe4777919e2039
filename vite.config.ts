import { defineConfig } from 'vite';
import { sitePlugin } from './build/sitePlugin.ts';

export default defineConfig({
  // the club may lie in any folder of a web server
  base: './',
  plugins: [sitePlugin()],
  publicDir: false,
  build: {
    outDir: 'dist',
    target: 'es2022',
    assetsDir: 'code',
    // kB before gzip; what the start may weigh is a figure of `npm run measure`
    chunkSizeWarningLimit: 650,
    rollupOptions: { input: ['index.html', 'index_en.html'] },
  },
});
