-- Fixes all parts inside a part to it, so that they go along wherever it is put. Needs new.
local function join(base)
	for _, piece in base:GetDescendants() do
		if piece:IsA("BasePart") then
			piece.Anchored, piece.Massless = false, true
			new("Weld", "Weld", piece, { Part0 = base, Part1 = piece, C0 = base.CFrame:ToObjectSpace(piece.CFrame) })
		end
	end
end
