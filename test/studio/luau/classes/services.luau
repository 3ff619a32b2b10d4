-- The place itself and its services.
local Colors = require("types/colors")
local Enum = require("types/enums")
local Vectors = require("types/vectors")
local Classes = require("classes/define")

local OBJECT, CALLBACK, ANYTHING, fixed = Classes.OBJECT, Classes.CALLBACK, Classes.ANYTHING, Classes.fixed
local V3 = Vectors.Vector3.new
local RGB = Colors.Color3.fromRGB
local BLACK = Colors.Color3.new(0, 0, 0)

fixed("ServiceProvider", "Instance")
fixed("DataModel", "ServiceProvider", {
	CreatorId = 0, GameId = 0, JobId = "", PlaceId = 0, PlaceVersion = 0, Workspace = OBJECT,
}, "Loaded")
fixed("Workspace", "Model", {
	CurrentCamera = OBJECT, DistributedGameTime = 0, FallenPartsDestroyHeight = -500, GlobalWind = V3(),
	Gravity = 196.2, SignalBehavior = Enum.SignalBehavior.Deferred, StreamingEnabled = true, Terrain = OBJECT,
})
fixed("Lighting", "Instance", {
	Ambient = RGB(70, 70, 70), Brightness = 3, ClockTime = 14.5, ColorShift_Bottom = BLACK,
	ColorShift_Top = BLACK, EnvironmentDiffuseScale = 1, EnvironmentSpecularScale = 1,
	ExposureCompensation = 0, FogColor = RGB(192, 192, 192), FogEnd = 100000, FogStart = 0,
	GeographicLatitude = 0, GlobalShadows = true, OutdoorAmbient = RGB(70, 70, 70),
	ShadowSoftness = 0.2, Technology = Enum.Technology.ShadowMap, TimeOfDay = "14:30:00",
})
fixed("Players", "Instance", {
	CharacterAutoLoads = true, LocalPlayer = OBJECT, MaxPlayers = 12, PreferredPlayers = 12,
	RespawnTime = 5,
}, "PlayerAdded PlayerRemoving")
fixed("StarterPlayer", "Instance", {
	CharacterBreakJointsOnDeath = true, EnableMouseLockOption = true, UserEmotesEnabled = true,
	AutoJumpEnabled = true, CameraMaxZoomDistance = 128, CameraMinZoomDistance = 0.5,
	CameraMode = Enum.CameraMode.Classic, CharacterJumpHeight = 7.2, CharacterJumpPower = 50,
	CharacterMaxSlopeAngle = 89, CharacterUseJumpPower = false, CharacterWalkSpeed = 16,
	HealthDisplayDistance = 100, LoadCharacterAppearance = true, NameDisplayDistance = 100,
})
fixed("StarterPlayerScripts", "Instance")
fixed("StarterCharacterScripts", "StarterPlayerScripts")
fixed("StarterGui", "Instance", { ScreenOrientation = Enum.ScreenOrientation.LandscapeSensor, ResetPlayerGuiOnSpawn = true, ShowDevelopmentGui = true })
fixed("SoundService", "Instance", {
	AmbientReverb = ANYTHING, DistanceFactor = 3.33, DopplerScale = 1, RespectFilteringEnabled = true,
	RolloffScale = 1,
})
fixed("MarketplaceService", "Instance", { ProcessReceipt = CALLBACK }, "PromptGamePassPurchaseFinished")
fixed("Chat", "Instance", { BubbleChatEnabled = false })
fixed("TextChatService", "Instance")
fixed("ChangeHistoryService", "Instance", nil, "OnRecordingFinished OnRecordingStarted OnRedo OnUndo")
fixed("RunService", "Instance", nil, "Heartbeat PostSimulation PreAnimation PreRender PreSimulation RenderStepped Stepped")
fixed("Selection", "Instance", nil, "SelectionChanged")
fixed("UserInputService", "Instance", {
	GamepadEnabled = false, KeyboardEnabled = true, MouseBehavior = Enum.MouseBehavior.Default,
	MouseDeltaSensitivity = 1, MouseEnabled = true, MouseIcon = "", MouseIconEnabled = true,
	PreferredInput = Enum.PreferredInput.KeyboardAndMouse, TouchEnabled = false, VREnabled = false,
}, "InputBegan InputChanged InputEnded JumpRequest TextBoxFocused TextBoxFocusReleased TouchEnded TouchMoved "
	.. "TouchStarted TouchTap WindowFocused WindowFocusReleased")
fixed("GuiService", "Instance", { AutoSelectGuiEnabled = true, MenuIsOpen = false, SelectedObject = OBJECT })
fixed("ProximityPromptService", "Instance", {
	Enabled = true, MaxPromptsVisible = 16,
}, "PromptHidden PromptShown PromptTriggered PromptTriggerEnded")
fixed("LogService", "Instance", nil, "MessageOut")
fixed("ScriptContext", "Instance", nil, "Error")
fixed("ContentProvider", "Instance", { BaseUrl = "", RequestQueueSize = 0 })
for _, name in {
	"BadgeService", "ContextActionService", "GroupService", "InsertService", "LocalizationService",
	"MaterialService", "PolicyService", "SocialService", "TeleportService", "TestService", "CollectionService", "DataStoreService", "Debris", "HttpService", "PathfindingService",
	"PhysicsService", "ReplicatedFirst", "ReplicatedStorage", "ServerScriptService", "ServerStorage",
	"StarterPack", "Teams", "TextService", "TweenService",
} do
	fixed(name, "Instance")
end
