-- Physics moves it, so that whoever stands on it rides along.
local function drive(part)
	local attachment = Instance.new("Attachment")
	attachment.Parent = part
	local move = Instance.new("AlignPosition")
	move.Mode = Enum.PositionAlignmentMode.OneAttachment
	move.Attachment0 = attachment
	move.Position = part.Position
	move.MaxForce = math.huge
	move.Responsiveness = 200
	move.Parent = part
	local turn = Instance.new("AlignOrientation")
	turn.Mode = Enum.OrientationAlignmentMode.OneAttachment
	turn.Attachment0 = attachment
	turn.CFrame = part.CFrame.Rotation
	turn.MaxTorque = math.huge
	turn.Responsiveness = 200
	turn.Parent = part
	part.Anchored = false
	part:SetNetworkOwner(nil)
	return move, turn
end
