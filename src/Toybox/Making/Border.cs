using System.Numerics;

namespace Knockabout.Toybox.Making;

/// <summary>A round seam that lies on a cloth where it is cut: a belt, a hem or a cuff.</summary>
/// <param name="Middle">In the standing puppet, inside the cloth. Off the middle there is a second one on the other side.</param>
/// <param name="Reach">From the middle to a place that is outside.</param>
/// <param name="Height">Half of it; the thickness is half of that.</param>
/// <param name="Rise">How far it sits above the middle.</param>
public readonly record struct Border(Surface Surface, Bone Bone, Vector3 Middle, float Reach, float Height = 0.022f, float Rise = 0)
{
    public IEnumerable<Border> Both => Middle.X == 0 ? [this] : [this, this with { Bone = Bone.Mirror, Middle = Middle with { X = -Middle.X } }];
}
