-- The enumerations that properties and methods of a place use.
local Objects = require("objects")

local ITEMS = {
	ActuatorRelativeTo = "Attachment0 Attachment1 World",
	ActuatorType = "None Motor Servo",
	ApplyStrokeMode = "Contextual Border",
	AspectType = "FitWithinMaxSize ScaleWithParentSize",
	AutomaticSize = "None X Y XY",
	Axis = "X Y Z",
	BorderMode = "Outline Middle Inset",
	CameraMode = "Classic LockFirstPerson",
	CameraType = "Fixed Attach Watch Track Follow Custom Scriptable Orbital",
	CoreGuiType = "PlayerList Health Backpack Chat All EmotesMenu SelfView Captures",
	DominantAxis = "Width Height",
	EasingDirection = "In Out InOut",
	EasingStyle = "Linear Sine Back Quad Quart Quint Bounce Elastic Exponential Circular Cubic",
	ExplosionType = "NoCraters Craters",
	FieldOfViewMode = "Vertical Diagonal MaxAxis",
	FillDirection = "Horizontal Vertical",
	FinishRecordingOperation = "Cancel Commit Append",
	Font = "Legacy Arial ArialBold SourceSans SourceSansBold SourceSansLight SourceSansItalic Bodoni "
		.. "Garamond Cartoon Code Highway SciFi Arcade Fantasy Antique SourceSansSemibold Gotham GothamMedium "
		.. "GothamBold GothamBlack AmaticSC Bangers Creepster DenkOne Fondamento FredokaOne GrenzeGotisch "
		.. "IndieFlower JosefinSans Jura Kalam LuckiestGuy Merriweather Michroma Nunito Oswald PatrickHand "
		.. "PermanentMarker Roboto RobotoCondensed RobotoMono Sarpanch SpecialElite TitilliumWeb Ubuntu "
		.. "BuilderSans BuilderSansMedium BuilderSansBold BuilderSansExtraBold Arimo ArimoBold Unknown",
	FontSize = "Size8 Size9 Size10 Size11 Size12 Size14 Size18 Size24 Size36 Size48 Size28 Size32 Size42 Size60 Size96",
	FontStyle = "Normal Italic",
	FontWeight = "Thin ExtraLight Light Regular Medium SemiBold Bold ExtraBold Heavy",
	FrameStyle = "Custom ChatBlue RobloxSquare RobloxRound ChatGreen ChatRed DropShadow",
	HighlightDepthMode = "AlwaysOnTop Occluded", HorizontalAlignment = "Center Left Right",
	HumanoidDisplayDistanceType = "Viewer Subject None",
	HumanoidHealthDisplayType = "DisplayWhenDamaged AlwaysOn AlwaysOff", HumanoidRigType = "R6 R15",
	HumanoidStateType = "FallingDown Ragdoll GettingUp Jumping Swimming Freefall Flying Landed Running "
		.. "RunningNoPhysics StrafingNoPhysics Climbing Seated PlatformStanding Dead Physics None",
	KeyCode = "Unknown Backspace Tab Return Escape Space Zero One Two Three Four Five Six Seven Eight Nine "
		.. "A B C D E F G H I J K L M N O P Q R S T U V W X Y Z Up Down Left Right LeftShift RightShift "
		.. "LeftControl RightControl LeftAlt RightAlt F1 F2 F3 F4 F5 F6 F7 F8 F9 F10 F11 F12 Delete Insert Home "
		.. "End PageUp PageDown Comma Period Slash Minus Equals ButtonA ButtonB ButtonX ButtonY ButtonL1 "
		.. "ButtonL2 ButtonR1 ButtonR2 ButtonStart ButtonSelect DPadUp DPadDown DPadLeft DPadRight Thumbstick1 Thumbstick2 "
		.. "MouseLeftButton MouseRightButton MouseMiddleButton KeypadEnter BackSlash Semicolon Quote LeftBracket RightBracket",
	LevelOfDetailSetting = "High Medium Low",
	LineJoinMode = "Round Bevel Miter",
	Material = "Plastic SmoothPlastic Neon Wood WoodPlanks Marble Basalt Slate CrackedLava Concrete Limestone "
		.. "Granite Pavement Brick Pebble Cobblestone Rock Sandstone CorrodedMetal DiamondPlate Foil Metal Grass "
		.. "LeafyGrass Sand Fabric Snow Mud Ground Asphalt Salt Ice Glacier Glass ForceField Air Water Cardboard "
		.. "Carpet CeramicTiles ClayRoofTiles RoofShingles Leather Plaster Rubber",
	MembershipType = "None BuildersClub TurboBuildersClub OutrageousBuildersClub Premium",
	MeshType = "Head Torso Wedge Sphere Cylinder FileMesh Brick Prism Pyramid ParallelRamp RightAngleRamp CornerWedge",
	ModelLevelOfDetail = "Automatic StreamingMesh Disabled",
	ModelStreamingMode = "Default Atomic Persistent PersistentPerPlayer Nonatomic",
	NormalId = "Right Top Back Left Bottom Front",
	OrientationAlignmentMode = "OneAttachment TwoAttachment",
	ParticleEmitterShape = "Box Sphere Cylinder Disc",
	ParticleEmitterShapeInOut = "Outward Inward InAndOut", ParticleEmitterShapeStyle = "Volume Surface",
	ParticleOrientation = "FacingCamera FacingCameraWorldUp VelocityParallel VelocityPerpendicular",
	PartType = "Ball Block Cylinder Wedge CornerWedge",
	PathStatus = "Success ClosestNoPath ClosestOutOfRange FailStartNotEmpty FailFinishNotEmpty NoPath",
	PathWaypointAction = "Walk Jump Custom",
	PlaybackState = "Begin Delayed Playing Paused Completed Cancelled",
	PositionAlignmentMode = "OneAttachment TwoAttachment",
	ProximityPromptExclusivity = "OnePerButton OneGlobally AlwaysShow",
	ProximityPromptStyle = "Default Custom", RaycastFilterType = "Exclude Include",
	RenderFidelity = "Automatic Precise Performance", ResamplerMode = "Default Pixelated",
	RollOffMode = "Inverse Linear LinearSquare InverseTapered",
	RunContext = "Legacy Server Client Plugin", ScaleType = "Stretch Slice Tile Fit Crop",
	ScreenInsets = "None DeviceSafeInsets CoreUISafeInsets TopbarSafeInsets",
	ScrollBarInset = "None ScrollBar Always", ScrollingDirection = "X Y XY",
	SizeConstraint = "RelativeXY RelativeXX RelativeYY", SortOrder = "Name Custom LayoutOrder",
	SurfaceGuiSizingMode = "FixedSize PixelsPerStud",
	SurfaceType = "Smooth Glue Weld Studs Inlet Universal Hinge Motor SteppingMotor SmoothNoOutlines",
	Technology = "Legacy Voxel Compatibility ShadowMap Future Unified",
	TextTruncate = "None AtEnd SplitWord", TextXAlignment = "Left Right Center",
	TextYAlignment = "Top Center Bottom", TextureMode = "Stretch Wrap Static",
	UserInputState = "Begin Change End Cancel None",
	UserInputType = "MouseButton1 MouseButton2 MouseButton3 MouseWheel MouseMovement Touch Keyboard Focus "
		.. "Accelerometer Gyro Gamepad1 Gamepad2 TextInput InputMethod None",
	VelocityConstraintMode = "Vector Line Plane",
	VerticalAlignment = "Center Top Bottom",
	ZIndexBehavior = "Global Sibling",
	TouchMovementMode = "Default Thumbstick DPad Thumbpad ClickToMove DynamicThumbstick",
	ComputerMovementMode = "Default KeyboardMouse ClickToMove",
	TextDirection = "Auto LeftToRight RightToLeft",
	ElasticBehavior = "WhenScrollable Always Never",
	ScreenOrientation = "LandscapeLeft LandscapeRight LandscapeSensor Portrait Sensor",
	NameOcclusion = "NoOcclusion EnemyOcclusion OccludeAll",
	StartCorner = "TopLeft TopRight BottomLeft BottomRight",
	AlignType = "Parallel Perpendicular PrimaryAxisParallel PrimaryAxisPerpendicular PrimaryAxisLookAt AllAxes",
	ForceLimitMode = "Magnitude PerAxis",
	AdornCullingMode = "Automatic Never",
	AnimationPriority = "Idle Movement Action Action2 Action3 Action4 Core",
	BulkMoveMode = "FireAllEvents FireCFrameChanged",
	CollisionFidelity = "Default Hull Box PreciseConvexDecomposition Scalable",
	ContextActionResult = "Sink Pass",
	DevCameraOcclusionMode = "Zoom Invisicam",
	DevComputerCameraMovementMode = "UserChoice Classic Follow Orbital CameraToggle",
	DevComputerMovementMode = "UserChoice KeyboardMouse ClickToMove Scriptable",
	DevTouchCameraMovementMode = "UserChoice Classic Follow Orbital",
	DevTouchMovementMode = "UserChoice Thumbstick DPad Thumbpad ClickToMove Scriptable DynamicThumbstick",
	DisplaySize = "Small Medium Large",
	DragDetectorDragStyle = "TranslateLine TranslatePlane TranslatePlaneOrLine TranslateLineOrPlane TranslateViewPlane RotateAxis RotateTrackball Scriptable BestForDevice",
	FluidForces = "Default Experimental",
	ItemLineAlignment = "Automatic Start Center End Stretch",
	ListenerType = "Camera CFrame ObjectPosition ObjectCFrame",
	ModelStreamingBehavior = "Default Legacy Improved",
	MouseBehavior = "Default LockCenter LockCurrentPosition",
	PreferredInput = "KeyboardAndMouse Gamepad Touch",
	ProductPurchaseDecision = "NotProcessedYet PurchaseGranted",
	ReverbType = "NoReverb GenericReverb PaddedCell Room Bathroom LivingRoom StoneRoom Auditorium ConcertHall Cave Arena Hangar CarpettedHallway Hallway StoneCorridor Alley Forest City Mountains Quarry Plain ParkingLot SewerPipe UnderWater",
	RotationOrder = "XYZ XZY YZX YXZ ZXY ZYX",
	RotationType = "MovementRelative CameraRelative",
	SignalBehavior = "Default Immediate Deferred AncestryDeferred",
	ThumbnailSize = "Size48x48 Size180x180 Size420x420 Size60x60 Size100x100 Size150x150 Size352x352",
	ThumbnailType = "HeadShot AvatarBust AvatarThumbnail",
	TweenStatus = "Canceled Completed",
	UICaptureMode = "All None",
	UIFlexAlignment = "None Fill SpaceAround SpaceBetween SpaceEvenly",
	UIFlexMode = "None Grow Shrink Fill Custom",
	UITheme = "Light Dark",
}

local function readOnly(_, key)
	error(`{key} cannot be assigned to`, 2)
end

local Enum = {}
for name, items in ITEMS do
	local list, byName = {}, {}
	for item in string.gmatch(items, "%w+") do
		local path = `Enum.{name}.{item}`
		byName[item] = Objects.new({ kind = "EnumItem", enum = name }, {
			__index = function(object, key)
				if key == "Name" then
					return item
				elseif key == "EnumType" then
					return Enum[name]
				elseif key == "IsA" then
					return function(_, kind) return kind == name end
				end
				error(`{key} is not a valid member of "{path}"`, 2)
			end,
			__newindex = readOnly,
			__tostring = function() return path end,
		})
		table.insert(list, byName[item])
	end
	Enum[name] = Objects.new({ kind = "Enum", items = byName }, {
		__index = function(_, key)
			if key == "GetEnumItems" then
				return function() return table.clone(list) end
			elseif key == "FromName" then
				return function(_, item) return byName[item] end
			end
			return byName[key] or error(`{key} is not a valid member of "Enum.{name}"`, 2)
		end,
		__newindex = readOnly,
		__tostring = function() return name end,
	})
end

return setmetatable(Enum, {
	__index = function(_, key)
		error(`{key} is not a valid member of "Enum"`, 2)
	end,
})
