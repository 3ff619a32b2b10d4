// The Luau interpreter. Newer Nodes would get another build of it, in which no `pcall` catches an error of ours.
Reflect.deleteProperty(WebAssembly, 'Suspending');

export const { LuauState } = await import('luau-web');
