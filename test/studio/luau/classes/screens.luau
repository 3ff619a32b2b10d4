-- Screens and signs.
local Colors = require("types/colors")
local Enum = require("types/enums")
local Settings = require("types/settings")
local Vectors = require("types/vectors")
local Classes = require("classes/define")

local OBJECT, class, fixed = Classes.OBJECT, Classes.class, Classes.fixed
local V3 = Vectors.Vector3.new
local V2 = Vectors.Vector2.new
local UDim = Settings.UDim.new
local UDim2 = Settings.UDim2.new
local NumberSequence = Colors.NumberSequence.new
local ColorSequence = Colors.ColorSequence.new
local RGB = Colors.Color3.fromRGB
local WHITE = Colors.Color3.new(1, 1, 1)
local BLACK = Colors.Color3.new(0, 0, 0)

fixed("GuiBase2d", "Instance", {
	AbsolutePosition = V2(), AbsoluteRotation = 0, AbsoluteSize = V2(), AutoLocalize = true,
})
fixed("LayerCollector", "GuiBase2d", {
	Enabled = true, ResetOnSpawn = true, ZIndexBehavior = Enum.ZIndexBehavior.Global,
})
class("ScreenGui", "LayerCollector", {
	ClipToDeviceSafeArea = true, DisplayOrder = 0, IgnoreGuiInset = false,
	ScreenInsets = Enum.ScreenInsets.CoreUISafeInsets,
})
class("SurfaceGui", "LayerCollector", {
	Active = true, Adornee = OBJECT, AlwaysOnTop = false, Brightness = 1, CanvasSize = V2(800, 600),
	ClipsDescendants = false, Face = Enum.NormalId.Front, LightInfluence = 0, MaxDistance = 0,
	PixelsPerStud = 50, SizingMode = Enum.SurfaceGuiSizingMode.FixedSize, ToolPunchThroughDistance = 0,
	ZOffset = 0,
})
class("BillboardGui", "LayerCollector", {
	Active = false, Adornee = OBJECT, AlwaysOnTop = false, Brightness = 1, ClipsDescendants = false,
	DistanceLowerLimit = 0, DistanceUpperLimit = -1, ExtentsOffset = V3(),
	ExtentsOffsetWorldSpace = V3(), LightInfluence = 0, MaxDistance = math.huge,
	PlayerToHideFrom = OBJECT, Size = UDim2(), SizeOffset = V2(), StudsOffset = V3(),
	StudsOffsetWorldSpace = V3(),
})
fixed("GuiObject", "GuiBase2d", {
	Active = false, AnchorPoint = V2(), AutomaticSize = Enum.AutomaticSize.None,
	BackgroundColor3 = RGB(163, 162, 165), BackgroundTransparency = 0, BorderColor3 = RGB(27, 42, 53),
	BorderMode = Enum.BorderMode.Outline, BorderSizePixel = 1, ClipsDescendants = false,
	Interactable = true, LayoutOrder = 0, Position = UDim2(), Rotation = 0, Selectable = false,
	Size = UDim2(0, 100, 0, 100), SizeConstraint = Enum.SizeConstraint.RelativeXY, Visible = true,
	ZIndex = 1,
}, "InputBegan InputChanged InputEnded MouseEnter MouseLeave MouseMoved")
class("Frame", "GuiObject", { Style = Enum.FrameStyle.Custom })
class("CanvasGroup", "GuiObject", { GroupColor3 = WHITE, GroupTransparency = 0 })
class("ViewportFrame", "GuiObject", {
	Ambient = RGB(200, 200, 200), CurrentCamera = OBJECT, ImageColor3 = WHITE, ImageTransparency = 0,
	LightColor = RGB(140, 140, 140), LightDirection = V3(-1, -1, -1),
})
class("ScrollingFrame", "GuiObject", {
	AutomaticCanvasSize = Enum.AutomaticSize.None, CanvasPosition = V2(),
	AbsoluteCanvasSize = V2(), AbsoluteWindowSize = V2(), CanvasSize = UDim2(0, 0, 2, 0), HorizontalScrollBarInset = Enum.ScrollBarInset.None,
	ScrollBarImageColor3 = WHITE, ScrollBarImageTransparency = 0, ScrollBarThickness = 12,
	ScrollingDirection = Enum.ScrollingDirection.XY, ScrollingEnabled = true,
	VerticalScrollBarInset = Enum.ScrollBarInset.None, ClipsDescendants = true,
})
-- What texts, buttons and pictures share, since a class has one base only.
local function text(more)
	local properties = {
		Font = Enum.Font.Legacy, FontFace = Settings.Font.fromEnum(Enum.Font.Legacy), LineHeight = 1,
		MaxVisibleGraphemes = -1, RichText = false, Text = "Label", TextBounds = V2(),
		TextColor3 = RGB(27, 42, 53), TextFits = true, TextScaled = false, TextSize = 8,
		TextStrokeColor3 = BLACK, TextStrokeTransparency = 1, TextTransparency = 0,
		TextTruncate = Enum.TextTruncate.None, TextWrapped = false,
		TextXAlignment = Enum.TextXAlignment.Center, TextYAlignment = Enum.TextYAlignment.Center,
	}
	for name, value in more do
		properties[name] = value
	end
	return properties
end
local function image(more)
	local properties = {
		Image = "", ImageColor3 = WHITE, ImageRectOffset = V2(), ImageRectSize = V2(),
		ImageTransparency = 0, ResampleMode = Enum.ResamplerMode.Default,
		ScaleType = Enum.ScaleType.Stretch, SliceCenter = Settings.Rect.new(V2(), V2()), SliceScale = 1,
		TileSize = UDim2(1, 0, 1, 0),
	}
	for name, value in more or {} do
		properties[name] = value
	end
	return properties
end
fixed("GuiButton", "GuiObject", {
	AutoButtonColor = true, Modal = false, Selected = false, Active = true, Selectable = true,
}, "Activated MouseButton1Click MouseButton1Down MouseButton1Up MouseButton2Click MouseButton2Down "
	.. "MouseButton2Up")
class("TextLabel", "GuiObject", text({}))
class("TextButton", "GuiButton", text({ Text = "Button" }))
class("TextBox", "GuiObject", text({
	Text = "TextBox", ClearTextOnFocus = true, CursorPosition = 1, MultiLine = false,
	PlaceholderColor3 = RGB(178, 178, 178), PlaceholderText = "", TextEditable = true,
}), "FocusLost Focused")
class("ImageLabel", "GuiObject", image())
class("ImageButton", "GuiButton", image({ HoverImage = "", PressedImage = "" }))
fixed("UIComponent", "Instance")
class("UICorner", "UIComponent", { CornerRadius = UDim(0, 8) })
class("UIStroke", "UIComponent", {
	ApplyStrokeMode = Enum.ApplyStrokeMode.Contextual, Color = BLACK, Enabled = true,
	LineJoinMode = Enum.LineJoinMode.Round, Thickness = 1, Transparency = 0,
})
class("UIGradient", "UIComponent", {
	Color = ColorSequence(WHITE), Enabled = true, Offset = V2(), Rotation = 0,
	Transparency = NumberSequence(0),
})
class("UIPadding", "UIComponent", {
	PaddingBottom = UDim(), PaddingLeft = UDim(), PaddingRight = UDim(), PaddingTop = UDim(),
})
class("UIFlexItem", "UIComponent", {
	FlexMode = Enum.UIFlexMode.None, GrowRatio = 0, ItemLineAlignment = Enum.ItemLineAlignment.Automatic,
	ShrinkRatio = 0,
})
class("UIScale", "UIComponent", { Scale = 1 })
class("UIAspectRatioConstraint", "UIComponent", {
	AspectRatio = 1, AspectType = Enum.AspectType.FitWithinMaxSize,
	DominantAxis = Enum.DominantAxis.Width,
})
class("UISizeConstraint", "UIComponent", { MaxSize = V2(math.huge, math.huge), MinSize = V2() })
class("UITextSizeConstraint", "UIComponent", { MaxTextSize = 100, MinTextSize = 1 })
fixed("UIGridStyleLayout", "UIComponent", {
	AbsoluteContentSize = V2(), FillDirection = Enum.FillDirection.Horizontal,
	HorizontalAlignment = Enum.HorizontalAlignment.Left, SortOrder = Enum.SortOrder.Name,
	VerticalAlignment = Enum.VerticalAlignment.Top,
})
class("UIListLayout", "UIGridStyleLayout", {
	HorizontalFlex = Enum.UIFlexAlignment.None, VerticalFlex = Enum.UIFlexAlignment.None,
	ItemLineAlignment = Enum.ItemLineAlignment.Automatic,
	FillDirection = Enum.FillDirection.Vertical, Padding = UDim(), Wraps = false,
})
class("UIGridLayout", "UIGridStyleLayout", {
	StartCorner = Enum.StartCorner.TopLeft,
	CellPadding = UDim2(0, 5, 0, 5), CellSize = UDim2(0, 100, 0, 100), FillDirectionMaxCells = 0,
})
