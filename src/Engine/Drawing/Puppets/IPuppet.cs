using System.Numerics;

namespace Knockabout.Engine.Drawing;

/// <summary>A dressed puppet, ready to be seen in any pose.</summary>
public interface IPuppet
{
    void AddTo(DrawList list, Pose pose, Mood mood = Mood.Normal);

    /// <summary>Where a prop is while this puppet wears it: from the prop's own origin to the world.</summary>
    Matrix4x4 PlaceOf(string prop, Pose pose, bool isLeft);
}

/// <summary>Makes puppets; <c>Assets.Load&lt;IPuppetMaker&gt;("Puppets")</c> finds it.</summary>
public interface IPuppetMaker
{
    IPuppet Make(PuppetLook look);
}
