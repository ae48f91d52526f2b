using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Jet packs, the bubble and the ballet.</summary>
public partial class CharacterInteraction
{
    static readonly Pose hang = Pose.Named("jetPackHang"), lie = Pose.Named("jetPackLie"), packAhead = Pose.Named("packAhead"), packCurled = Pose.Named("airCurled"),
        bubbleTurn = Pose.Named("bubbleTurn"), ballet = Pose.Named("ballet");

    /// <summary>Where a flier lies along while the stick is released.</summary>
    Vector3 packDir;

    /// <summary>Until the stick says otherwise it goes straight ahead, not where the last flight went.</summary>
    public void BeginFlight() => packDir = GetBodyFront().Flat.Unit;

    void FlyJetPack()
    {
        DoStaminaDamageToAllGrabber(PlayerConstSettings.HANDSTAMINA_DAMAGE_DEALT_TO_GRABBER_WHEN_JUMP / 300);
        bool isUpright = Has(ssJetPack);
        if (!isUpright && !Has(ssJetPackS)) return;
        spine.body.Velocity = hips.body.Velocity = default;
        float facing = Vector3.Dot(spine.Up, inputDirection) + 1;
        PushTrunk(inputDirection * jumpMoveForce * (moveSpeed > 0 ? 2 : 1) * 5 * (isUpright ? facing * 6 + 2 : facing * 4 + 6));
        if (isUpright)
        {
            hang.Hold(this);
            FaceInTheAir();
            return;
        }
        if (inputDirection != default) packDir = inputDirection;
        lie.Hold(this, WayRound(GetBodyUp(), packDir));
    }

    void UpdateInBubblePose()
    {
        bubbleTurn.Hold(this, direction);
        PushTrunk(inputDirection * jumpMoveForce);
        stretch.Hold(this);
        FaceInTheAir();
    }

    void FaceInTheAir() => (inputDirection != default ? packAhead : packCurled).Hold(this, inputDirection);

    void UpdateBalletPose()
    {
        const float Pirouette = 20, KeepsOfDrift = 0.8f;
        ballet.Hold(this);
        foreach (var part in (ReadOnlySpan<Muscle>)[head, spine, hips]) part.body.AngularVelocity = new(0, Pirouette, 0);
        var speed = hips.body.Velocity; // that of a body that whirls leads anywhere, and with many kills off the stage
        var steered = (inputDirection * MathF.Max(Vector3.Dot(speed, inputDirection), 0)) with { Y = speed.Y };
        head.body.Velocity = spine.body.Velocity = hips.body.Velocity = Vector3.Lerp(steered, speed, KeepsOfDrift);
        allowRunPose = true;
    }
}
