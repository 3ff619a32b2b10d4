-- Parts, what groups them, and what joins and moves them.
local CFrame = require("types/cframe")
local Colors = require("types/colors")
local Enum = require("types/enums")
local Vectors = require("types/vectors")
local Classes = require("classes/define")

local OBJECT, ANYTHING, class, fixed = Classes.OBJECT, Classes.ANYTHING, Classes.class, Classes.fixed
local V3 = Vectors.Vector3.new
local V2 = Vectors.Vector2.new
local RGB = Colors.Color3.fromRGB
local BrickColor = Colors.BrickColor.new

-- The world
fixed("PVInstance", "Instance")
class("Model", "PVInstance", {
	PrimaryPart = OBJECT, WorldPivot = CFrame.identity,
	LevelOfDetail = Enum.ModelLevelOfDetail.Automatic,
	ModelStreamingMode = Enum.ModelStreamingMode.Default,
})
fixed("BasePart", "PVInstance", {
	Anchored = false, AssemblyAngularVelocity = V3(), AssemblyLinearVelocity = V3(),
	BrickColor = BrickColor("Medium stone grey"), CFrame = CFrame.identity, CanCollide = true,
	CanQuery = true, CanTouch = true, CastShadow = true, CollisionGroup = "Default",
	Color = RGB(163, 162, 165), CustomPhysicalProperties = ANYTHING, Locked = false, Massless = false,
	Material = Enum.Material.Plastic, MaterialVariant = "", Mass = 0, Orientation = V3(),
	PivotOffset = CFrame.identity, Position = V3(), Reflectance = 0, RootPriority = 0, Rotation = V3(),
	Size = V3(4, 1.2, 2), Transparency = 0, LocalTransparencyModifier = 0, AssemblyMass = 0,
	AssemblyRootPart = OBJECT,
	BackSurface = Enum.SurfaceType.Smooth, BottomSurface = Enum.SurfaceType.Smooth,
	FrontSurface = Enum.SurfaceType.Smooth, LeftSurface = Enum.SurfaceType.Smooth,
	RightSurface = Enum.SurfaceType.Smooth, TopSurface = Enum.SurfaceType.Smooth,
}, "Touched TouchEnded")
class("Part", "BasePart", { Shape = Enum.PartType.Block })
class("WedgePart", "BasePart")
class("CornerWedgePart", "BasePart")
class("TrussPart", "BasePart", { Size = V3(2, 2, 2) })
class("MeshPart", "BasePart", { CollisionFidelity = Enum.CollisionFidelity.Default, RenderFidelity = Enum.RenderFidelity.Automatic, MeshId = "", TextureID = "", DoubleSided = false })
class("SpawnLocation", "Part", {
	AllowTeamChangeOnTouch = false, Duration = 10, Enabled = true, Neutral = true,
	TeamColor = BrickColor("Medium stone grey"),
})
class("Seat", "Part", { Disabled = false, Occupant = OBJECT })
class("VehicleSeat", "BasePart", {
	Disabled = false, HeadsUpDisplay = true, MaxSpeed = 25, Occupant = OBJECT, Steer = 0,
	SteerFloat = 0, Throttle = 0, ThrottleFloat = 0, Torque = 10, TurnSpeed = 1,
})
fixed("Terrain", "BasePart", {
	Decoration = false, WaterColor = RGB(12, 84, 91), WaterReflectance = 1, WaterTransparency = 0.3,
	WaterWaveSize = 0.15, WaterWaveSpeed = 10, Size = V3(2044, 252, 2044), Anchored = true,
})
class("Camera", "PVInstance", {
	CFrame = CFrame.new(0, 20, 20), CameraSubject = OBJECT, CameraType = Enum.CameraType.Fixed,
	FieldOfView = 70, Focus = CFrame.identity, ViewportSize = V2(1280, 720),
})
class("WorldModel", "Model")
class("Folder", "Instance")
class("Configuration", "Instance")
class("Attachment", "Instance", {
	Axis = V3(1, 0, 0), CFrame = CFrame.identity, Orientation = V3(), Position = V3(),
	SecondaryAxis = V3(0, 1, 0), Visible = false, WorldCFrame = CFrame.identity, WorldPosition = V3(),
})
class("Bone", "Attachment", { Transform = CFrame.identity })

-- Joints and forces
fixed("JointInstance", "Instance", {
	C0 = CFrame.identity, C1 = CFrame.identity, Enabled = true, Part0 = OBJECT, Part1 = OBJECT,
})
class("Weld", "JointInstance")
class("ManualWeld", "JointInstance")
class("Motor6D", "JointInstance", {
	CurrentAngle = 0, DesiredAngle = 0, MaxVelocity = 0, Transform = CFrame.identity,
})
class("WeldConstraint", "Instance", { Enabled = true, Part0 = OBJECT, Part1 = OBJECT })
class("NoCollisionConstraint", "Instance", { Enabled = true, Part0 = OBJECT, Part1 = OBJECT })
fixed("Constraint", "Instance", {
	Attachment0 = OBJECT, Attachment1 = OBJECT, Color = BrickColor("Medium stone grey"), Enabled = true,
	Visible = false,
})
class("HingeConstraint", "Constraint", {
	ActuatorType = Enum.ActuatorType.None, AngularResponsiveness = 45, AngularSpeed = 0,
	AngularVelocity = 0, LimitsEnabled = false, LowerAngle = -45, MotorMaxAcceleration = math.huge,
	MotorMaxTorque = 0, Radius = 0.15, Restitution = 0, ServoMaxTorque = 0, TargetAngle = 0,
	UpperAngle = 45,
})
class("PrismaticConstraint", "Constraint", {
	ActuatorType = Enum.ActuatorType.None, LimitsEnabled = false, LinearResponsiveness = 45,
	LowerLimit = 0, MotorMaxAcceleration = math.huge, MotorMaxForce = 0, Restitution = 0,
	ServoMaxForce = 0, Speed = 0, TargetPosition = 0, UpperLimit = 5, Velocity = 0,
})
class("SpringConstraint", "Constraint", {
	Coils = 8, Damping = 0, FreeLength = 1, LimitsEnabled = false, Stiffness = 0,
})
class("RopeConstraint", "Constraint", { Length = 5, Restitution = 0, Thickness = 0.1 })
class("RodConstraint", "Constraint", { Length = 5, Thickness = 0.1 })
class("BallSocketConstraint", "Constraint", {
	LimitsEnabled = false, TwistLimitsEnabled = false, UpperAngle = 45,
})
class("AlignPosition", "Constraint", {
	ApplyAtCenterOfMass = false, MaxForce = 10000, MaxVelocity = math.huge,
	Mode = Enum.PositionAlignmentMode.TwoAttachment, Position = V3(), Responsiveness = 10,
	RigidityEnabled = false,
})
class("AlignOrientation", "Constraint", {
	AlignType = Enum.AlignType.AllAxes, LookAtPosition = V3(), PrimaryAxis = V3(1, 0, 0),
	CFrame = CFrame.identity, MaxAngularVelocity = math.huge, MaxTorque = 10000,
	Mode = Enum.OrientationAlignmentMode.TwoAttachment, PrimaryAxisOnly = false, Responsiveness = 10,
	RigidityEnabled = false,
})
class("LinearVelocity", "Constraint", {
	PrimaryTangentAxis = V3(1, 0, 0), SecondaryTangentAxis = V3(0, 1, 0), ReactionForceEnabled = false,
	ForceLimitsEnabled = true, LineDirection = V3(1, 0, 0), LineVelocity = 0, MaxForce = 0,
	PlaneVelocity = V2(), RelativeTo = Enum.ActuatorRelativeTo.World, VectorVelocity = V3(),
	VelocityConstraintMode = Enum.VelocityConstraintMode.Vector,
})
class("AngularVelocity", "Constraint", {
	AngularVelocity = V3(), MaxTorque = 0, ReactionTorqueEnabled = false,
	RelativeTo = Enum.ActuatorRelativeTo.World,
})
class("VectorForce", "Constraint", {
	ApplyAtCenterOfMass = false, Force = V3(1000, 0, 0),
	RelativeTo = Enum.ActuatorRelativeTo.Attachment0,
})
class("Torque", "Constraint", {
	RelativeTo = Enum.ActuatorRelativeTo.Attachment0, Torque = V3(1000, 0, 0),
})
class("BodyVelocity", "Instance", { MaxForce = V3(4000, 4000, 4000), P = 1250, Velocity = V3(0, 2, 0) })
class("BodyPosition", "Instance", {
	D = 1250, MaxForce = V3(4000, 4000, 4000), P = 10000, Position = V3(0, 50, 0),
})
class("BodyAngularVelocity", "Instance", {
	AngularVelocity = V3(0, 2, 0), MaxTorque = V3(4000, 4000, 4000), P = 1250,
})
class("BodyGyro", "Instance", {
	CFrame = CFrame.identity, D = 500, MaxTorque = V3(400000, 0, 400000), P = 3000,
})
