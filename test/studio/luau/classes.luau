-- Every class that a place can hold here: its base, its properties with what they are in a new object
-- (which also tells their type), and its events. What is missing here fails loudly: add it.
local Colors = require("colors")
local CFrame = require("cframe")
local Enum = require("enums")
local Settings = require("settings")
local Vectors = require("vectors")

local V3, V2 = Vectors.Vector3.new, Vectors.Vector2.new
local UDim, UDim2, NumberRange = Settings.UDim.new, Settings.UDim2.new, Settings.NumberRange.new
local NumberSequence, ColorSequence = Colors.NumberSequence.new, Colors.ColorSequence.new
local RGB, WHITE, BLACK = Colors.Color3.fromRGB, Colors.Color3.new(1, 1, 1), Colors.Color3.new(0, 0, 0)
local BrickColor = Colors.BrickColor.new

-- A property that holds an object or nothing, one that holds a script's function, and one without a start value.
local OBJECT, CALLBACK, ANYTHING = { type = "Instance" }, { type = "function" }, {}

local classes = {}
local function define(name, base, properties, events, creatable)
	local parent = classes[base]
	local all = setmetatable(properties or {}, { __index = parent and parent.properties })
	local signals = setmetatable({}, { __index = parent and parent.events })
	for event in string.gmatch(events or "", "%w+") do
		signals[event] = true
	end
	classes[name] = { name = name, base = parent, properties = all, events = signals, creatable = creatable }
end
local function class(name, base, properties, events) define(name, base, properties, events, true) end
-- Neither can a script make these nor clone them.
local function fixed(name, base, properties, events) define(name, base, properties, events, false) end

fixed("Instance", nil, { Name = "", Archivable = true, ClassName = "", Parent = OBJECT },
	"AncestryChanged AttributeChanged Changed ChildAdded ChildRemoved DescendantAdded DescendantRemoving Destroying")

-- The world
fixed("PVInstance", "Instance")
class("Model", "PVInstance", {
	PrimaryPart = OBJECT, WorldPivot = CFrame.identity, LevelOfDetail = Enum.ModelLevelOfDetail.Automatic,
	ModelStreamingMode = Enum.ModelStreamingMode.Default,
})
fixed("BasePart", "PVInstance", {
	Anchored = false, AssemblyAngularVelocity = V3(), AssemblyLinearVelocity = V3(), BrickColor = BrickColor("Medium stone grey"),
	CFrame = CFrame.identity, CanCollide = true, CanQuery = true, CanTouch = true, CastShadow = true,
	CollisionGroup = "Default", Color = RGB(163, 162, 165), CustomPhysicalProperties = ANYTHING, Locked = false,
	Massless = false, Material = Enum.Material.Plastic, MaterialVariant = "", Mass = 0, Orientation = V3(),
	PivotOffset = CFrame.identity, Position = V3(), Reflectance = 0, RootPriority = 0, Rotation = V3(), Size = V3(4, 1.2, 2),
	Transparency = 0, LocalTransparencyModifier = 0, BackSurface = Enum.SurfaceType.Smooth,
	BottomSurface = Enum.SurfaceType.Smooth, FrontSurface = Enum.SurfaceType.Smooth, LeftSurface = Enum.SurfaceType.Smooth,
	RightSurface = Enum.SurfaceType.Smooth, TopSurface = Enum.SurfaceType.Smooth,
}, "Touched TouchEnded")
class("Part", "BasePart", { Shape = Enum.PartType.Block })
class("WedgePart", "BasePart")
class("CornerWedgePart", "BasePart")
class("TrussPart", "BasePart", { Size = V3(2, 2, 2) })
class("MeshPart", "BasePart", { MeshId = "", TextureID = "", DoubleSided = false })
class("SpawnLocation", "Part", {
	AllowTeamChangeOnTouch = false, Duration = 10, Enabled = true, Neutral = true, TeamColor = BrickColor("Medium stone grey"),
})
class("Seat", "Part", { Disabled = false, Occupant = OBJECT })
class("VehicleSeat", "BasePart", {
	Disabled = false, HeadsUpDisplay = true, MaxSpeed = 25, Occupant = OBJECT, Steer = 0, SteerFloat = 0, Throttle = 0,
	ThrottleFloat = 0, Torque = 10, TurnSpeed = 1,
})
fixed("Terrain", "BasePart", {
	Decoration = false, WaterColor = RGB(12, 84, 91), WaterReflectance = 1, WaterTransparency = 0.3, WaterWaveSize = 0.15,
	WaterWaveSpeed = 10, Size = V3(2044, 252, 2044), Anchored = true,
})
class("Camera", "PVInstance", {
	CFrame = CFrame.new(0, 20, 20), CameraSubject = OBJECT, CameraType = Enum.CameraType.Fixed, FieldOfView = 70,
	Focus = CFrame.identity, ViewportSize = V2(1280, 720),
})
class("Folder", "Instance")
class("Configuration", "Instance")
class("Attachment", "Instance", {
	Axis = V3(1, 0, 0), CFrame = CFrame.identity, Orientation = V3(), Position = V3(), SecondaryAxis = V3(0, 1, 0), Visible = false,
	WorldCFrame = CFrame.identity, WorldPosition = V3(),
})
class("Bone", "Attachment", { Transform = CFrame.identity })

-- Joints and forces
fixed("JointInstance", "Instance", { C0 = CFrame.identity, C1 = CFrame.identity, Enabled = true, Part0 = OBJECT, Part1 = OBJECT })
class("Weld", "JointInstance")
class("Motor6D", "JointInstance", { CurrentAngle = 0, DesiredAngle = 0, MaxVelocity = 0, Transform = CFrame.identity })
class("WeldConstraint", "Instance", { Enabled = true, Part0 = OBJECT, Part1 = OBJECT })
class("NoCollisionConstraint", "Instance", { Enabled = true, Part0 = OBJECT, Part1 = OBJECT })
fixed("Constraint", "Instance", {
	Attachment0 = OBJECT, Attachment1 = OBJECT, Color = BrickColor("Medium stone grey"), Enabled = true, Visible = false,
})
class("HingeConstraint", "Constraint", {
	ActuatorType = Enum.ActuatorType.None, AngularResponsiveness = 45, AngularSpeed = 0, AngularVelocity = 0, LimitsEnabled = false,
	LowerAngle = -45, MotorMaxAcceleration = math.huge, MotorMaxTorque = 0, Radius = 0.15, Restitution = 0,
	ServoMaxTorque = 0, TargetAngle = 0, UpperAngle = 45,
})
class("PrismaticConstraint", "Constraint", {
	ActuatorType = Enum.ActuatorType.None, LimitsEnabled = false, LinearResponsiveness = 45, LowerLimit = 0,
	MotorMaxAcceleration = math.huge, MotorMaxForce = 0, Restitution = 0, ServoMaxForce = 0, Speed = 0, TargetPosition = 0,
	UpperLimit = 5, Velocity = 0,
})
class("SpringConstraint", "Constraint", { Coils = 8, Damping = 0, FreeLength = 1, LimitsEnabled = false, Stiffness = 0 })
class("RopeConstraint", "Constraint", { Length = 5, Restitution = 0, Thickness = 0.1 })
class("RodConstraint", "Constraint", { Length = 5, Thickness = 0.1 })
class("BallSocketConstraint", "Constraint", { LimitsEnabled = false, TwistLimitsEnabled = false, UpperAngle = 45 })
class("AlignPosition", "Constraint", {
	ApplyAtCenterOfMass = false, MaxForce = 10000, MaxVelocity = math.huge, Mode = Enum.PositionAlignmentMode.TwoAttachment,
	Position = V3(), Responsiveness = 10, RigidityEnabled = false,
})
class("AlignOrientation", "Constraint", {
	CFrame = CFrame.identity, MaxAngularVelocity = math.huge, MaxTorque = 10000, Mode = Enum.OrientationAlignmentMode.TwoAttachment,
	PrimaryAxisOnly = false, Responsiveness = 10, RigidityEnabled = false,
})
class("LinearVelocity", "Constraint", {
	ForceLimitsEnabled = true, LineDirection = V3(1, 0, 0), LineVelocity = 0, MaxForce = 0, PlaneVelocity = V2(),
	RelativeTo = Enum.ActuatorRelativeTo.World, VectorVelocity = V3(), VelocityConstraintMode = Enum.VelocityConstraintMode.Vector,
})
class("AngularVelocity", "Constraint", {
	AngularVelocity = V3(), MaxTorque = 0, ReactionTorqueEnabled = false, RelativeTo = Enum.ActuatorRelativeTo.World,
})
class("VectorForce", "Constraint", { ApplyAtCenterOfMass = false, Force = V3(1000, 0, 0), RelativeTo = Enum.ActuatorRelativeTo.Attachment0 })
class("Torque", "Constraint", { RelativeTo = Enum.ActuatorRelativeTo.Attachment0, Torque = V3(1000, 0, 0) })
class("BodyVelocity", "Instance", { MaxForce = V3(4000, 4000, 4000), P = 1250, Velocity = V3(0, 2, 0) })
class("BodyPosition", "Instance", { D = 1250, MaxForce = V3(4000, 4000, 4000), P = 10000, Position = V3(0, 50, 0) })
class("BodyGyro", "Instance", { CFrame = CFrame.identity, D = 500, MaxTorque = V3(400000, 0, 400000), P = 3000 })

-- Looks and effects
fixed("Light", "Instance", { Brightness = 1, Color = WHITE, Enabled = true, Shadows = false })
class("PointLight", "Light", { Range = 8 })
class("SpotLight", "Light", { Angle = 90, Face = Enum.NormalId.Front, Range = 16 })
class("SurfaceLight", "Light", { Angle = 90, Face = Enum.NormalId.Front, Range = 16 })
class("Fire", "Instance", { Color = RGB(236, 139, 70), Enabled = true, Heat = 9, SecondaryColor = RGB(139, 80, 55), Size = 5, TimeScale = 1 })
class("Smoke", "Instance", { Color = WHITE, Enabled = true, Opacity = 0.5, RiseVelocity = 1, Size = 1, TimeScale = 1 })
class("Sparkles", "Instance", { Enabled = true, SparkleColor = RGB(144, 25, 255), TimeScale = 1 })
class("ParticleEmitter", "Instance", {
	Acceleration = V3(), Brightness = 1, Color = ColorSequence(WHITE), Drag = 0, EmissionDirection = Enum.NormalId.Top,
	Enabled = true, Lifetime = NumberRange(5, 10), LightEmission = 0, LightInfluence = 1, LockedToPart = false,
	Orientation = Enum.ParticleOrientation.FacingCamera, Rate = 20, RotSpeed = NumberRange(0), Rotation = NumberRange(0),
	Shape = Enum.ParticleEmitterShape.Box, ShapeInOut = Enum.ParticleEmitterShapeInOut.Outward,
	ShapeStyle = Enum.ParticleEmitterShapeStyle.Volume, Size = NumberSequence(1), Speed = NumberRange(5), SpreadAngle = V2(),
	Squash = NumberSequence(0), Texture = "rbxasset://textures/particles/sparkles_main.dds", TimeScale = 1,
	Transparency = NumberSequence(0), VelocityInheritance = 0, ZOffset = 0,
})
class("Beam", "Instance", {
	Attachment0 = OBJECT, Attachment1 = OBJECT, Brightness = 1, Color = ColorSequence(WHITE), CurveSize0 = 0, CurveSize1 = 0,
	Enabled = true, FaceCamera = false, LightEmission = 0, LightInfluence = 0, Segments = 10, Texture = "", TextureLength = 1,
	TextureMode = Enum.TextureMode.Stretch, TextureSpeed = 1, Transparency = NumberSequence(0.5), Width0 = 1, Width1 = 1, ZOffset = 0,
})
class("Trail", "Instance", {
	Attachment0 = OBJECT, Attachment1 = OBJECT, Brightness = 1, Color = ColorSequence(WHITE), Enabled = true, FaceCamera = false,
	Lifetime = 2, LightEmission = 0, LightInfluence = 0, MaxLength = 0, MinLength = 0.1, Texture = "", TextureLength = 1,
	TextureMode = Enum.TextureMode.Stretch, Transparency = NumberSequence(0.5), WidthScale = NumberSequence(1),
})
class("Explosion", "Instance", {
	BlastPressure = 500000, BlastRadius = 4, DestroyJointRadiusPercent = 1, ExplosionType = Enum.ExplosionType.Craters,
	Position = V3(), TimeScale = 1, Visible = true,
}, "Hit")
class("ForceField", "Instance", { Visible = true })
class("Highlight", "Instance", {
	Adornee = OBJECT, DepthMode = Enum.HighlightDepthMode.AlwaysOnTop, Enabled = true, FillColor = RGB(255, 0, 0),
	FillTransparency = 0.5, OutlineColor = WHITE, OutlineTransparency = 0,
})
class("SelectionBox", "Instance", {
	Adornee = OBJECT, Color3 = RGB(13, 105, 172), LineThickness = 0.15, SurfaceColor3 = RGB(13, 105, 172), SurfaceTransparency = 1,
	Transparency = 0, Visible = true,
})
class("Decal", "Instance", { Color3 = WHITE, Face = Enum.NormalId.Front, Texture = "", Transparency = 0, ZIndex = 1 })
class("Texture", "Decal", { OffsetStudsU = 0, OffsetStudsV = 0, StudsPerTileU = 2, StudsPerTileV = 2 })
fixed("DataModelMesh", "Instance", { Offset = V3(), Scale = V3(1, 1, 1), VertexColor = V3(1, 1, 1) })
class("BlockMesh", "DataModelMesh")
class("CylinderMesh", "DataModelMesh")
class("SpecialMesh", "DataModelMesh", { MeshId = "", MeshType = Enum.MeshType.Head, TextureId = "" })
class("SurfaceAppearance", "Instance", { ColorMap = "", MetalnessMap = "", NormalMap = "", RoughnessMap = "" })

-- Sky and picture
class("Sky", "Instance", {
	CelestialBodiesShown = true, MoonAngularSize = 11, StarCount = 3000, SunAngularSize = 21, SkyboxBk = "", SkyboxDn = "",
	SkyboxFt = "", SkyboxLf = "", SkyboxRt = "", SkyboxUp = "", SunTextureId = "", MoonTextureId = "",
})
class("Atmosphere", "Instance", { Color = RGB(199, 170, 107), Decay = RGB(92, 60, 13), Density = 0.395, Glare = 0, Haze = 0, Offset = 0 })
class("Clouds", "Instance", { Color = WHITE, Cover = 0.5, Density = 0.7, Enabled = true })
fixed("PostEffect", "Instance", { Enabled = true })
class("BloomEffect", "PostEffect", { Intensity = 1, Size = 24, Threshold = 2 })
class("BlurEffect", "PostEffect", { Size = 24 })
class("ColorCorrectionEffect", "PostEffect", { Brightness = 0, Contrast = 0, Saturation = 0, TintColor = WHITE })
class("DepthOfFieldEffect", "PostEffect", { FarIntensity = 0.75, FocusDistance = 0.05, InFocusRadius = 10, NearIntensity = 0.75 })
class("SunRaysEffect", "PostEffect", { Intensity = 0.25, Spread = 1 })

-- Characters, tools and what players do to them
class("Humanoid", "Instance", {
	AutoJumpEnabled = true, AutoRotate = true, AutomaticScalingEnabled = true, BreakJointsOnDeath = true, CameraOffset = V3(), DisplayName = "",
	DisplayDistanceType = Enum.HumanoidDisplayDistanceType.Viewer, EvaluateStateMachine = true, FloorMaterial = Enum.Material.Air,
	Health = 100, HealthDisplayDistance = 100, HealthDisplayType = Enum.HumanoidHealthDisplayType.DisplayWhenDamaged, HipHeight = 0,
	Jump = false, JumpHeight = 7.2, JumpPower = 50, MaxHealth = 100, MaxSlopeAngle = 89, MoveDirection = V3(), NameDisplayDistance = 100,
	PlatformStand = false, RequiresNeck = true, RigType = Enum.HumanoidRigType.R6, RootPart = OBJECT, SeatPart = OBJECT, Sit = false,
	TargetPoint = V3(), UseJumpPower = true, WalkSpeed = 16, WalkToPart = OBJECT, WalkToPoint = V3(),
}, "Died FreeFalling HealthChanged Jumping MoveToFinished Running Seated StateChanged Touched")
class("HumanoidDescription", "Instance", {
	BodyTypeScale = 0.3, DepthScale = 1, Face = 0, Head = 0, HeadColor = BLACK, HeadScale = 1, HeightScale = 1, LeftArm = 0, LeftArmColor = BLACK,
	LeftLeg = 0, LeftLegColor = BLACK, Pants = 0, ProportionScale = 1, RightArm = 0, RightArmColor = BLACK, RightLeg = 0,
	RightLegColor = BLACK, Shirt = 0, Torso = 0, TorsoColor = BLACK, WidthScale = 1, HatAccessory = "", HairAccessory = "",
})
class("Animation", "Instance", { AnimationId = "" })
class("AnimationController", "Instance")
class("Animator", "Instance")
class("BodyColors", "Instance", {
	HeadColor3 = RGB(253, 234, 141), LeftArmColor3 = RGB(253, 234, 141), LeftLegColor3 = RGB(13, 105, 172),
	RightArmColor3 = RGB(253, 234, 141), RightLegColor3 = RGB(13, 105, 172), TorsoColor3 = RGB(40, 127, 71),
})
class("Shirt", "Instance", { Color3 = WHITE, ShirtTemplate = "" })
class("Pants", "Instance", { Color3 = WHITE, PantsTemplate = "" })
class("Accessory", "Instance", { AttachmentPoint = CFrame.identity })
fixed("BackpackItem", "Model", { TextureId = "" })
class("Tool", "BackpackItem", {
	CanBeDropped = true, Enabled = true, Grip = CFrame.identity, GripForward = V3(0, 0, -1), GripPos = V3(), GripRight = V3(1, 0, 0),
	GripUp = V3(0, 1, 0), ManualActivationOnly = false, RequiresHandle = true, ToolTip = "",
}, "Activated Deactivated Equipped Unequipped")
class("ClickDetector", "Instance", { CursorIcon = "", MaxActivationDistance = 32 }, "MouseClick MouseHoverEnter MouseHoverLeave RightMouseClick")
class("ProximityPrompt", "Instance", {
	ActionText = "Interact", AutoLocalize = true, ClickablePrompt = true, Enabled = true,
	Exclusivity = Enum.ProximityPromptExclusivity.OnePerButton, GamepadKeyCode = Enum.KeyCode.ButtonX, HoldDuration = 0,
	KeyboardKeyCode = Enum.KeyCode.E, MaxActivationDistance = 10, ObjectText = "", RequiresLineOfSight = true,
	Style = Enum.ProximityPromptStyle.Default, UIOffset = V2(),
}, "PromptButtonHoldBegan PromptButtonHoldEnded PromptHidden PromptShown Triggered TriggerEnded")
class("Sound", "Instance", {
	IsPlaying = false, Looped = false, PlayOnRemove = false, PlaybackSpeed = 1, Playing = false, RollOffMaxDistance = 10000,
	RollOffMinDistance = 10, RollOffMode = Enum.RollOffMode.Inverse, SoundGroup = OBJECT, SoundId = "", TimeLength = 0, TimePosition = 0, Volume = 0.5,
}, "DidLoop Ended Loaded Paused Played Resumed Stopped")
class("SoundGroup", "Instance", { Volume = 0.5 })
class("Team", "Instance", { AutoAssignable = true, TeamColor = BrickColor("White") }, "PlayerAdded PlayerRemoved")
class("PathfindingModifier", "Instance", { Label = "", PassThrough = false })
fixed("Player", "Instance", {
	AccountAge = 0, CameraMaxZoomDistance = 128, CameraMinZoomDistance = 0.5, CameraMode = Enum.CameraMode.Classic, Character = OBJECT,
	DisplayName = "", MembershipType = Enum.MembershipType.None, Neutral = true, ReplicationFocus = OBJECT, RespawnLocation = OBJECT,
	Team = OBJECT, TeamColor = BrickColor("White"), UserId = 0,
}, "CharacterAdded CharacterAppearanceLoaded CharacterRemoving Chatted Idled")
fixed("Backpack", "Instance")
fixed("PlayerGui", "Instance")
fixed("PlayerScripts", "Instance")

-- Scripts and what passes between them
fixed("LuaSourceContainer", "Instance")
fixed("BaseScript", "LuaSourceContainer", { Disabled = false, Enabled = true, RunContext = Enum.RunContext.Legacy })
class("Script", "BaseScript", { Source = "" })
class("LocalScript", "Script")
class("ModuleScript", "LuaSourceContainer", { Source = "" })
class("BindableEvent", "Instance", nil, "Event")
class("BindableFunction", "Instance", { OnInvoke = CALLBACK })
fixed("BaseRemoteEvent", "Instance")
class("RemoteEvent", "BaseRemoteEvent", nil, "OnClientEvent OnServerEvent")
class("UnreliableRemoteEvent", "BaseRemoteEvent", nil, "OnClientEvent OnServerEvent")
class("RemoteFunction", "Instance", { OnClientInvoke = CALLBACK, OnServerInvoke = CALLBACK })
fixed("ValueBase", "Instance")
for name, value in {
	BoolValue = false, BrickColorValue = BrickColor("Medium stone grey"), CFrameValue = CFrame.identity, Color3Value = BLACK,
	IntValue = 0, NumberValue = 0, ObjectValue = OBJECT, StringValue = "", Vector3Value = V3(),
} do
	class(name, "ValueBase", { Value = value })
end

-- Screens
fixed("GuiBase2d", "Instance", { AbsolutePosition = V2(), AbsoluteRotation = 0, AbsoluteSize = V2(), AutoLocalize = true })
fixed("LayerCollector", "GuiBase2d", { Enabled = true, ResetOnSpawn = true, ZIndexBehavior = Enum.ZIndexBehavior.Global })
class("ScreenGui", "LayerCollector", {
	ClipToDeviceSafeArea = true, DisplayOrder = 0, IgnoreGuiInset = false, ScreenInsets = Enum.ScreenInsets.CoreUISafeInsets,
})
class("SurfaceGui", "LayerCollector", {
	Active = true, Adornee = OBJECT, AlwaysOnTop = false, Brightness = 1, CanvasSize = V2(800, 600), ClipsDescendants = false,
	Face = Enum.NormalId.Front, LightInfluence = 0, MaxDistance = 0, PixelsPerStud = 50, SizingMode = Enum.SurfaceGuiSizingMode.FixedSize, ToolPunchThroughDistance = 0, ZOffset = 0,
})
class("BillboardGui", "LayerCollector", {
	Active = false, Adornee = OBJECT, AlwaysOnTop = false, Brightness = 1, ClipsDescendants = false, DistanceLowerLimit = 0, DistanceUpperLimit = -1,
	ExtentsOffset = V3(), ExtentsOffsetWorldSpace = V3(), LightInfluence = 0, MaxDistance = math.huge, PlayerToHideFrom = OBJECT, Size = UDim2(),
	SizeOffset = V2(), StudsOffset = V3(), StudsOffsetWorldSpace = V3(),
})
fixed("GuiObject", "GuiBase2d", {
	Active = false, AnchorPoint = V2(), AutomaticSize = Enum.AutomaticSize.None, BackgroundColor3 = RGB(163, 162, 165), BackgroundTransparency = 0,
	BorderColor3 = RGB(27, 42, 53), BorderMode = Enum.BorderMode.Outline, BorderSizePixel = 1, ClipsDescendants = false, Interactable = true,
	LayoutOrder = 0, Position = UDim2(), Rotation = 0, Selectable = false, Size = UDim2(0, 100, 0, 100), SizeConstraint = Enum.SizeConstraint.RelativeXY,
	Visible = true, ZIndex = 1,
}, "InputBegan InputChanged InputEnded MouseEnter MouseLeave MouseMoved")
class("Frame", "GuiObject", { Style = Enum.FrameStyle.Custom })
class("CanvasGroup", "GuiObject", { GroupColor3 = WHITE, GroupTransparency = 0 })
class("ViewportFrame", "GuiObject", { Ambient = RGB(200, 200, 200), CurrentCamera = OBJECT, ImageColor3 = WHITE, ImageTransparency = 0, LightColor = RGB(140, 140, 140), LightDirection = V3(-1, -1, -1) })
class("ScrollingFrame", "GuiObject", {
	AutomaticCanvasSize = Enum.AutomaticSize.None, CanvasPosition = V2(), CanvasSize = UDim2(0, 0, 2, 0), HorizontalScrollBarInset = Enum.ScrollBarInset.None,
	ScrollBarImageColor3 = WHITE, ScrollBarImageTransparency = 0, ScrollBarThickness = 12, ScrollingDirection = Enum.ScrollingDirection.XY,
	ScrollingEnabled = true, VerticalScrollBarInset = Enum.ScrollBarInset.None, ClipsDescendants = true,
})
-- What texts, buttons and pictures share, since a class has one base only.
local function text(more)
	local properties = {
		Font = Enum.Font.Legacy, FontFace = Settings.Font.fromEnum(Enum.Font.Legacy), LineHeight = 1, MaxVisibleGraphemes = -1, RichText = false,
		Text = "Label", TextBounds = V2(), TextColor3 = RGB(27, 42, 53), TextFits = true, TextScaled = false, TextSize = 8, TextStrokeColor3 = BLACK,
		TextStrokeTransparency = 1, TextTransparency = 0, TextTruncate = Enum.TextTruncate.None, TextWrapped = false,
		TextXAlignment = Enum.TextXAlignment.Center, TextYAlignment = Enum.TextYAlignment.Center,
	}
	for name, value in more do
		properties[name] = value
	end
	return properties
end
local function image()
	return {
		Image = "", ImageColor3 = WHITE, ImageRectOffset = V2(), ImageRectSize = V2(), ImageTransparency = 0, ResampleMode = Enum.ResamplerMode.Default,
		ScaleType = Enum.ScaleType.Stretch, SliceCenter = Settings.Rect.new(V2(), V2()), SliceScale = 1, TileSize = UDim2(1, 0, 1, 0),
	}
end
fixed("GuiButton", "GuiObject", { AutoButtonColor = true, Modal = false, Selected = false, Active = true, Selectable = true },
	"Activated MouseButton1Click MouseButton1Down MouseButton1Up MouseButton2Click MouseButton2Down MouseButton2Up")
class("TextLabel", "GuiObject", text({}))
class("TextButton", "GuiButton", text({ Text = "Button" }))
class("TextBox", "GuiObject", text({
	Text = "TextBox", ClearTextOnFocus = true, CursorPosition = 1, MultiLine = false, PlaceholderColor3 = RGB(178, 178, 178), PlaceholderText = "", TextEditable = true,
}), "FocusLost Focused")
class("ImageLabel", "GuiObject", image())
class("ImageButton", "GuiButton", image())
fixed("UIComponent", "Instance")
class("UICorner", "UIComponent", { CornerRadius = UDim(0, 8) })
class("UIStroke", "UIComponent", {
	ApplyStrokeMode = Enum.ApplyStrokeMode.Contextual, Color = BLACK, Enabled = true, LineJoinMode = Enum.LineJoinMode.Round, Thickness = 1, Transparency = 0,
})
class("UIGradient", "UIComponent", { Color = ColorSequence(WHITE), Enabled = true, Offset = V2(), Rotation = 0, Transparency = NumberSequence(0) })
class("UIPadding", "UIComponent", { PaddingBottom = UDim(), PaddingLeft = UDim(), PaddingRight = UDim(), PaddingTop = UDim() })
class("UIScale", "UIComponent", { Scale = 1 })
class("UIAspectRatioConstraint", "UIComponent", { AspectRatio = 1, AspectType = Enum.AspectType.FitWithinMaxSize, DominantAxis = Enum.DominantAxis.Width })
class("UISizeConstraint", "UIComponent", { MaxSize = V2(math.huge, math.huge), MinSize = V2() })
class("UITextSizeConstraint", "UIComponent", { MaxTextSize = 100, MinTextSize = 1 })
fixed("UIGridStyleLayout", "UIComponent", {
	AbsoluteContentSize = V2(), FillDirection = Enum.FillDirection.Horizontal, HorizontalAlignment = Enum.HorizontalAlignment.Left,
	SortOrder = Enum.SortOrder.Name, VerticalAlignment = Enum.VerticalAlignment.Top,
})
class("UIListLayout", "UIGridStyleLayout", { FillDirection = Enum.FillDirection.Vertical, Padding = UDim(), Wraps = false })
class("UIGridLayout", "UIGridStyleLayout", { CellPadding = UDim2(0, 5, 0, 5), CellSize = UDim2(0, 100, 0, 100), FillDirectionMaxCells = 0 })

-- The place itself and its services
fixed("ServiceProvider", "Instance")
fixed("DataModel", "ServiceProvider", { CreatorId = 0, GameId = 0, JobId = "", PlaceId = 0, PlaceVersion = 0, Workspace = OBJECT }, "Loaded")
fixed("Workspace", "Model", {
	CurrentCamera = OBJECT, DistributedGameTime = 0, FallenPartsDestroyHeight = -500, GlobalWind = V3(), Gravity = 196.2, StreamingEnabled = true, Terrain = OBJECT,
})
fixed("Lighting", "Instance", {
	Ambient = RGB(70, 70, 70), Brightness = 3, ClockTime = 14.5, ColorShift_Bottom = BLACK, ColorShift_Top = BLACK, EnvironmentDiffuseScale = 1,
	EnvironmentSpecularScale = 1, ExposureCompensation = 0, FogColor = RGB(192, 192, 192), FogEnd = 100000, FogStart = 0, GeographicLatitude = 0,
	GlobalShadows = true, OutdoorAmbient = RGB(70, 70, 70), ShadowSoftness = 0.2, Technology = Enum.Technology.ShadowMap, TimeOfDay = "14:30:00",
})
fixed("Players", "Instance", { CharacterAutoLoads = true, LocalPlayer = OBJECT, MaxPlayers = 12, PreferredPlayers = 12, RespawnTime = 5 }, "PlayerAdded PlayerRemoving")
fixed("StarterPlayer", "Instance", {
	AutoJumpEnabled = true, CameraMaxZoomDistance = 128, CameraMinZoomDistance = 0.5, CameraMode = Enum.CameraMode.Classic, CharacterJumpHeight = 7.2,
	CharacterJumpPower = 50, CharacterMaxSlopeAngle = 89, CharacterUseJumpPower = false, CharacterWalkSpeed = 16, HealthDisplayDistance = 100,
	LoadCharacterAppearance = true, NameDisplayDistance = 100,
})
fixed("StarterPlayerScripts", "Instance")
fixed("StarterCharacterScripts", "StarterPlayerScripts")
fixed("StarterGui", "Instance", { ResetPlayerGuiOnSpawn = true, ShowDevelopmentGui = true })
fixed("SoundService", "Instance", { AmbientReverb = ANYTHING, DistanceFactor = 3.33, DopplerScale = 1, RespectFilteringEnabled = true, RolloffScale = 1 })
fixed("ChangeHistoryService", "Instance", nil, "OnRecordingFinished OnRecordingStarted OnRedo OnUndo")
fixed("RunService", "Instance", nil, "Heartbeat PostSimulation PreAnimation PreRender PreSimulation RenderStepped Stepped")
fixed("Selection", "Instance", nil, "SelectionChanged")
for _, name in {
	"CollectionService", "DataStoreService", "Debris", "HttpService", "PathfindingService", "PhysicsService", "ReplicatedFirst", "ReplicatedStorage", "ServerScriptService",
	"ServerStorage", "StarterPack", "Teams", "TextService", "TweenService",
} do
	fixed(name, "Instance")
end

return { classes = classes, OBJECT = OBJECT, CALLBACK = CALLBACK, ANYTHING = ANYTHING }
