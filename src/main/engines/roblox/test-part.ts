import type { ToolConnection, ToolResult } from '../tool-connection';
import { buildLuauArgs, pickLuauTool } from './luau-tool';

const TEST_PART_LUAU = `
local old = workspace:FindFirstChild("BrimvaleTest")
if old then old:Destroy() end
local part = Instance.new("Part")
part.Name = "BrimvaleTest"
part.Anchored = true
part.Size = Vector3.new(8, 1, 8)
part.Position = Vector3.new(0, 10, 0)
part.Color = Color3.fromRGB(255, 0, 0)
part.Material = Enum.Material.SmoothPlastic
part.Parent = workspace
print("BrimvaleTest created")
return "BrimvaleTest created at 0,10,0"
`;

interface TestPart {
  /** The tool that made it, and the names of the arguments that it was given. */
  tool: string;
  args: string[];
  result: ToolResult;
}

/** Puts a red part into the open place, where the player sees that the connection works. */
export async function buildTestPart(conn: ToolConnection): Promise<TestPart> {
  const tool = pickLuauTool(conn.tools);
  if (!tool) {
    const names = conn.tools.map(({ name }) => name).join(', ');
    throw new Error(`No Luau run tool found in Studio tools: ${names}`);
  }
  const args = buildLuauArgs(tool, TEST_PART_LUAU);
  const result = await conn.callTool(tool.name, args);
  return { tool: tool.name, args: Object.keys(args), result };
}
