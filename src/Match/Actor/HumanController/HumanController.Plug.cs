using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>Who pulls, and what sticks in the character until it is there.</summary>
    internal SceneObject? plugCaster;
    internal IPlug? plug;

    /// <summary>What sticks in a character that is being pulled in.</summary>
    public interface IPlug
    {
        Body? Body { get; }

        /// <summary>Comes off, and the pull is over.</summary>
        void DestroyMe();
    }

    public void SetPluged(SceneObject inputCaster, IPlug inputPlug) => (plugCaster, plug) = (inputCaster, inputPlug);
}
