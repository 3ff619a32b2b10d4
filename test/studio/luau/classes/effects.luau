-- Lights, particles, pictures on parts, and the sky.
local Colors = require("types/colors")
local Enum = require("types/enums")
local Settings = require("types/settings")
local Vectors = require("types/vectors")
local Classes = require("classes/define")

local OBJECT, class, fixed = Classes.OBJECT, Classes.class, Classes.fixed
local V3 = Vectors.Vector3.new
local V2 = Vectors.Vector2.new
local NumberRange = Settings.NumberRange.new
local NumberSequence = Colors.NumberSequence.new
local ColorSequence = Colors.ColorSequence.new
local RGB = Colors.Color3.fromRGB
local WHITE = Colors.Color3.new(1, 1, 1)

-- Looks and effects
fixed("Light", "Instance", { Brightness = 1, Color = WHITE, Enabled = true, Shadows = false })
class("PointLight", "Light", { Range = 8 })
class("SpotLight", "Light", { Angle = 90, Face = Enum.NormalId.Front, Range = 16 })
class("SurfaceLight", "Light", { Angle = 90, Face = Enum.NormalId.Front, Range = 16 })
class("Fire", "Instance", {
	Color = RGB(236, 139, 70), Enabled = true, Heat = 9, SecondaryColor = RGB(139, 80, 55), Size = 5,
	TimeScale = 1,
})
class("Smoke", "Instance", {
	Color = WHITE, Enabled = true, Opacity = 0.5, RiseVelocity = 1, Size = 1, TimeScale = 1,
})
class("Sparkles", "Instance", { Enabled = true, SparkleColor = RGB(144, 25, 255), TimeScale = 1 })
class("ParticleEmitter", "Instance", {
	Acceleration = V3(), Brightness = 1, Color = ColorSequence(WHITE), Drag = 0,
	EmissionDirection = Enum.NormalId.Top, Enabled = true, Lifetime = NumberRange(5, 10),
	LightEmission = 0, LightInfluence = 1, LockedToPart = false,
	Orientation = Enum.ParticleOrientation.FacingCamera, Rate = 20, RotSpeed = NumberRange(0),
	Rotation = NumberRange(0), Shape = Enum.ParticleEmitterShape.Box,
	ShapeInOut = Enum.ParticleEmitterShapeInOut.Outward,
	ShapeStyle = Enum.ParticleEmitterShapeStyle.Volume, Size = NumberSequence(1),
	Speed = NumberRange(5), SpreadAngle = V2(), Squash = NumberSequence(0),
	Texture = "rbxasset://textures/particles/sparkles_main.dds", TimeScale = 1,
	Transparency = NumberSequence(0), VelocityInheritance = 0, ZOffset = 0,
})
class("Beam", "Instance", {
	Attachment0 = OBJECT, Attachment1 = OBJECT, Brightness = 1, Color = ColorSequence(WHITE),
	CurveSize0 = 0, CurveSize1 = 0, Enabled = true, FaceCamera = false, LightEmission = 0,
	LightInfluence = 0, Segments = 10, Texture = "", TextureLength = 1,
	TextureMode = Enum.TextureMode.Stretch, TextureSpeed = 1, Transparency = NumberSequence(0.5),
	Width0 = 1, Width1 = 1, ZOffset = 0,
})
class("Trail", "Instance", {
	Attachment0 = OBJECT, Attachment1 = OBJECT, Brightness = 1, Color = ColorSequence(WHITE),
	Enabled = true, FaceCamera = false, Lifetime = 2, LightEmission = 0, LightInfluence = 0,
	MaxLength = 0, MinLength = 0.1, Texture = "", TextureLength = 1,
	TextureMode = Enum.TextureMode.Stretch, Transparency = NumberSequence(0.5),
	WidthScale = NumberSequence(1),
})
class("Explosion", "Instance", {
	BlastPressure = 500000, BlastRadius = 4, DestroyJointRadiusPercent = 1,
	ExplosionType = Enum.ExplosionType.Craters, Position = V3(), TimeScale = 1, Visible = true,
}, "Hit")
class("ForceField", "Instance", { Visible = true })
class("Highlight", "Instance", {
	Adornee = OBJECT, DepthMode = Enum.HighlightDepthMode.AlwaysOnTop, Enabled = true,
	FillColor = RGB(255, 0, 0), FillTransparency = 0.5, OutlineColor = WHITE, OutlineTransparency = 0,
})
class("SelectionBox", "Instance", {
	Adornee = OBJECT, Color3 = RGB(13, 105, 172), LineThickness = 0.15,
	SurfaceColor3 = RGB(13, 105, 172), SurfaceTransparency = 1, Transparency = 0, Visible = true,
})
class("Decal", "Instance", {
	Color3 = WHITE, Face = Enum.NormalId.Front, Texture = "", Transparency = 0, ZIndex = 1,
})
class("Texture", "Decal", { OffsetStudsU = 0, OffsetStudsV = 0, StudsPerTileU = 2, StudsPerTileV = 2 })
fixed("DataModelMesh", "Instance", { Offset = V3(), Scale = V3(1, 1, 1), VertexColor = V3(1, 1, 1) })
class("BlockMesh", "DataModelMesh")
class("CylinderMesh", "DataModelMesh")
class("SpecialMesh", "DataModelMesh", { MeshId = "", MeshType = Enum.MeshType.Head, TextureId = "" })
class("SurfaceAppearance", "Instance", {
	ColorMap = "", MetalnessMap = "", NormalMap = "", RoughnessMap = "",
})

-- Sky and picture
class("Sky", "Instance", {
	CelestialBodiesShown = true, MoonAngularSize = 11, StarCount = 3000, SunAngularSize = 21,
	SkyboxBk = "", SkyboxDn = "", SkyboxFt = "", SkyboxLf = "", SkyboxRt = "", SkyboxUp = "",
	SunTextureId = "", MoonTextureId = "",
})
class("Atmosphere", "Instance", {
	Color = RGB(199, 170, 107), Decay = RGB(92, 60, 13), Density = 0.395, Glare = 0, Haze = 0,
	Offset = 0,
})
class("Clouds", "Instance", { Color = WHITE, Cover = 0.5, Density = 0.7, Enabled = true })
fixed("PostEffect", "Instance", { Enabled = true })
class("BloomEffect", "PostEffect", { Intensity = 1, Size = 24, Threshold = 2 })
class("BlurEffect", "PostEffect", { Size = 24 })
class("ColorCorrectionEffect", "PostEffect", {
	Brightness = 0, Contrast = 0, Saturation = 0, TintColor = WHITE,
})
class("DepthOfFieldEffect", "PostEffect", {
	FarIntensity = 0.75, FocusDistance = 0.05, InFocusRadius = 10, NearIntensity = 0.75,
})
class("SunRaysEffect", "PostEffect", { Intensity = 0.25, Spread = 1 })
