local step = undo and undo:FindFirstChild(ID)
if step then
	step:Destroy()
end
return "BVL_UNDO_DROPPED"
