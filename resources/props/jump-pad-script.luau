-- Throws up whoever steps on it.
local UP, FOR, REST = 90, 0.25, 0.6
local busy = {}

script.Parent.Touched:Connect(function(hit)
	local character = hit.Parent
	local root = character and character:FindFirstChild("HumanoidRootPart")
	if not root or not character:FindFirstChildOfClass("Humanoid") or busy[character] then
		return
	end
	busy[character] = true
	local attachment = Instance.new("Attachment")
	attachment.Parent = root
	local push = Instance.new("LinearVelocity")
	push.Attachment0 = attachment
	push.VelocityConstraintMode = Enum.VelocityConstraintMode.Line
	push.LineDirection = Vector3.yAxis
	push.LineVelocity = UP
	push.ForceLimitsEnabled = false
	push.Parent = root
	task.wait(FOR)
	push:Destroy()
	attachment:Destroy()
	task.wait(REST - FOR)
	busy[character] = nil
end)
