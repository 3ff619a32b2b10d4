-- Characters, tools, what players use, and scripts with what passes between them.
local CFrame = require("types/cframe")
local Colors = require("types/colors")
local Enum = require("types/enums")
local Vectors = require("types/vectors")
local Classes = require("classes/define")

local OBJECT, CALLBACK, class, fixed = Classes.OBJECT, Classes.CALLBACK, Classes.class, Classes.fixed
local V3 = Vectors.Vector3.new
local V2 = Vectors.Vector2.new
local RGB = Colors.Color3.fromRGB
local WHITE = Colors.Color3.new(1, 1, 1)
local BLACK = Colors.Color3.new(0, 0, 0)
local BrickColor = Colors.BrickColor.new

-- Characters, tools and what players do to them
class("Humanoid", "Instance", {
	NameOcclusion = Enum.NameOcclusion.OccludeAll,
	AutoJumpEnabled = true, AutoRotate = true, AutomaticScalingEnabled = true,
	BreakJointsOnDeath = true, CameraOffset = V3(), DisplayName = "",
	DisplayDistanceType = Enum.HumanoidDisplayDistanceType.Viewer, EvaluateStateMachine = true,
	FloorMaterial = Enum.Material.Air, Health = 100, HealthDisplayDistance = 100,
	HealthDisplayType = Enum.HumanoidHealthDisplayType.DisplayWhenDamaged, HipHeight = 0, Jump = false,
	JumpHeight = 7.2, JumpPower = 50, MaxHealth = 100, MaxSlopeAngle = 89, MoveDirection = V3(),
	NameDisplayDistance = 100, PlatformStand = false, RequiresNeck = true,
	RigType = Enum.HumanoidRigType.R6, RootPart = OBJECT, SeatPart = OBJECT, Sit = false,
	TargetPoint = V3(), UseJumpPower = true, WalkSpeed = 16, WalkToPart = OBJECT, WalkToPoint = V3(),
}, "Died FreeFalling HealthChanged Jumping MoveToFinished Running Seated StateChanged Touched")
class("HumanoidDescription", "Instance", {
	BodyTypeScale = 0.3, DepthScale = 1, Face = 0, Head = 0, HeadColor = BLACK, HeadScale = 1,
	HeightScale = 1, LeftArm = 0, LeftArmColor = BLACK, LeftLeg = 0, LeftLegColor = BLACK, Pants = 0,
	ProportionScale = 1, RightArm = 0, RightArmColor = BLACK, RightLeg = 0, RightLegColor = BLACK,
	Shirt = 0, Torso = 0, TorsoColor = BLACK, WidthScale = 1, HatAccessory = "", HairAccessory = "",
})
class("Animation", "Instance", { AnimationId = "" })
class("AnimationController", "Instance")
class("Animator", "Instance")
class("BodyColors", "Instance", {
	HeadColor3 = RGB(253, 234, 141), LeftArmColor3 = RGB(253, 234, 141),
	LeftLegColor3 = RGB(13, 105, 172), RightArmColor3 = RGB(253, 234, 141),
	RightLegColor3 = RGB(13, 105, 172), TorsoColor3 = RGB(40, 127, 71),
})
class("Shirt", "Instance", { Color3 = WHITE, ShirtTemplate = "" })
class("Pants", "Instance", { Color3 = WHITE, PantsTemplate = "" })
class("Accessory", "Instance", { AttachmentPoint = CFrame.identity })
fixed("BackpackItem", "Model", { TextureId = "" })
class("Tool", "BackpackItem", {
	CanBeDropped = true, Enabled = true, Grip = CFrame.identity, GripForward = V3(0, 0, -1),
	GripPos = V3(), GripRight = V3(1, 0, 0), GripUp = V3(0, 1, 0), ManualActivationOnly = false,
	RequiresHandle = true, ToolTip = "",
}, "Activated Deactivated Equipped Unequipped")
class("ClickDetector", "Instance", {
	CursorIcon = "", MaxActivationDistance = 32,
}, "MouseClick MouseHoverEnter MouseHoverLeave RightMouseClick")
class("ProximityPrompt", "Instance", {
	MaxIndicatorDistance = 0,
	ActionText = "Interact", AutoLocalize = true, ClickablePrompt = true, Enabled = true,
	Exclusivity = Enum.ProximityPromptExclusivity.OnePerButton, GamepadKeyCode = Enum.KeyCode.ButtonX,
	HoldDuration = 0, KeyboardKeyCode = Enum.KeyCode.E, MaxActivationDistance = 10, ObjectText = "",
	RequiresLineOfSight = true, Style = Enum.ProximityPromptStyle.Default, UIOffset = V2(),
}, "PromptButtonHoldBegan PromptButtonHoldEnded PromptHidden PromptShown Triggered TriggerEnded")
class("Sound", "Instance", {
	IsPlaying = false, Looped = false, PlayOnRemove = false, PlaybackSpeed = 1, Playing = false,
	RollOffMaxDistance = 10000, RollOffMinDistance = 10, RollOffMode = Enum.RollOffMode.Inverse,
	SoundGroup = OBJECT, SoundId = "", TimeLength = 0, TimePosition = 0, Volume = 0.5,
}, "DidLoop Ended Loaded Paused Played Resumed Stopped")
class("SoundGroup", "Instance", { Volume = 0.5 })
class("Team", "Instance", {
	AutoAssignable = true, TeamColor = BrickColor("White"),
}, "PlayerAdded PlayerRemoved")
class("PathfindingModifier", "Instance", { Label = "", PassThrough = false })
fixed("Player", "Instance", {
	AccountAge = 0, CameraMaxZoomDistance = 128, CameraMinZoomDistance = 0.5,
	CameraMode = Enum.CameraMode.Classic, Character = OBJECT, DisplayName = "",
	MembershipType = Enum.MembershipType.None, Neutral = true, ReplicationFocus = OBJECT,
	RespawnLocation = OBJECT, Team = OBJECT, TeamColor = BrickColor("White"), UserId = 0,
}, "CharacterAdded CharacterAppearanceLoaded CharacterRemoving Chatted Idled")
fixed("Backpack", "Instance")
class("StarterGear", "Instance")
fixed("PlayerGui", "Instance")
fixed("PlayerScripts", "Instance")

-- Scripts and what passes between them
fixed("LuaSourceContainer", "Instance")
fixed("BaseScript", "LuaSourceContainer", {
	Disabled = false, Enabled = true, RunContext = Enum.RunContext.Legacy,
})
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
	BoolValue = false, BrickColorValue = BrickColor("Medium stone grey"), CFrameValue = CFrame.identity,
	Color3Value = BLACK, IntValue = 0, NumberValue = 0, ObjectValue = OBJECT, StringValue = "",
	Vector3Value = V3(),
} do
	class(name, "ValueBase", { Value = value })
end
