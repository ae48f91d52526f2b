using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Actor;

/// <summary>
/// Moves a character's body by forces, where the match is simulated. Each frame it chooses a pose from the character's
/// statuses and holds it; what a character is and may do is the controller's business.
/// </summary>
public partial class CharacterInteraction : Component
{
    public PuppetRig selfRagdoll = null!;
    public HumanController humanControl = null!;
    public CharacterInteractionTrigger selfTrigger = null!;

    /// <summary>Rolls below the hips and carries the puppet.</summary>
    public Body ball = null!;

    /// <summary>The chest is "spine", the belly "spine1".</summary>
    public Muscle hips = null!, spine = null!, spine1 = null!, head = null!,
        leftUpperArm = null!, leftForeArm = null!, leftHand = null!, rightUpperArm = null!, rightForeArm = null!, rightHand = null!,
        leftTigh = null!, leftLeg = null!, leftFoot = null!, rightTigh = null!, rightLeg = null!, rightFoot = null!;

    readonly Body[] bodies = new Body[(int)DetailGroup.RightFoot + 1];
    Build Build => Build.Of(humanControl.GetRoleBodyID());

    /// <summary>Where the puppet turns.</summary>
    public Vector3 direction = Vector3.UnitZ;

    /// <summary>Latest movement that the controller lets through.</summary>
    public float moveSpeed;
    public Vector3 inputDirection;

    public Vector3 GetBodyFront() => hips.Up;

    public Vector3 GetBodyRight() => -hips.Forward;

    public Vector3 GetBodyUp() => -hips.Right;

    public void UpdateUserPhysicalMovement(float speed, Vector3 direction) => (moveSpeed, inputDirection) = (speed, direction);

    public void ResetStatus() => isPunchInCoolDown = false;

    internal Body BodyOf(DetailGroup part) => bodies[(int)part];

    protected override void OnEnable()
    {
        if (selfRagdoll is null) FindBody();
    }

    protected override void OnStart() => StartSeeing();

    protected override void OnDisable() => afterThrow = false;

    void FindBody()
    {
        selfRagdoll = (Owner.Parent ?? Owner).GetInChildren<PuppetRig>(includeInactive: true) ?? throw new InvalidOperationException($"{Owner} has no body");
        humanControl = Get<HumanController>() ?? throw new InvalidOperationException($"{Owner} has nobody to control it");
        bodies[0] = ball = selfRagdoll.ball;
        foreach (var muscle in selfRagdoll.muscles) bodies[(int)muscle.detailGroup] = muscle.body;
        (hips, spine1, spine, head) = (selfRagdoll[DetailGroup.Hips], selfRagdoll[DetailGroup.Spine], selfRagdoll[DetailGroup.Spine2], selfRagdoll[DetailGroup.Head]);
        (leftUpperArm, leftForeArm, leftHand) = (selfRagdoll[DetailGroup.LeftUpperArm], selfRagdoll[DetailGroup.LeftLowerArm], selfRagdoll[DetailGroup.LeftHand]);
        (rightUpperArm, rightForeArm, rightHand) = (selfRagdoll[DetailGroup.RightUpperArm], selfRagdoll[DetailGroup.RightLowerArm], selfRagdoll[DetailGroup.RightHand]);
        (leftTigh, leftLeg, leftFoot) = (selfRagdoll[DetailGroup.LeftUpperLeg], selfRagdoll[DetailGroup.LeftLowerLeg], selfRagdoll[DetailGroup.LeftFoot]);
        (rightTigh, rightLeg, rightFoot) = (selfRagdoll[DetailGroup.RightUpperLeg], selfRagdoll[DetailGroup.RightLowerLeg], selfRagdoll[DetailGroup.RightFoot]);
    }

    /// <summary>Upper arm, forearm and hand of a side.</summary>
    (Muscle Upper, Muscle Fore, Muscle Hand) Arm(bool isLeft) =>
        isLeft ? (leftUpperArm, leftForeArm, leftHand) : (rightUpperArm, rightForeArm, rightHand);

    bool Has(BaseStatus status) => humanControl.ContainStatus(status);

    static void Push(Muscle muscle, Vector3 speed, bool onlyOnce = false) => muscle.body.AddForce2(speed, ForceMode.VelocityChange, onlyOnce);

    /// <summary>Turns the face of a body part towards something.</summary>
    static void Face(Muscle muscle, Vector3 target, float foresight, float speed) =>
        muscle.body.AlignToVector(muscle.Up, target, foresight, speed, muscle.body.AngularVelocity);
}
