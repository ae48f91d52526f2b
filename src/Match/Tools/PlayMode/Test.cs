using System.Numerics;
using System.Text.Json.Serialization;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Tools;

/// <summary>What a test of the running game is made of; its data lies in content/Tests.</summary>
public abstract class Test
{
    /// <summary>What the keyboard does with a test's puppet.</summary>
    public enum Mode { None, Recording, Playing, GoingInCircle }

    /// <summary>Walks by itself, or notes how somebody walks.</summary>
    public class Puppet
    {
        public Mode mode;
        public List<InputFrame> inputFrames = [];

        /// <summary>Radians a second.</summary>
        public float circleSpeed = 0.1f;

        public bool LongLastingActions_Debugging = true;

        float circle;

        /// <param name="dir">x across and z ahead, as the stick is held.</param>
        /// <param name="frameId">The keyboard's count when it was noted.</param>
        [method: JsonConstructor]
        public readonly record struct InputFrame(Vector3 dir, int frameId);

        public void AddInputFrame(InputFrame inputFrame) => inputFrames.Add(inputFrame);

        /// <summary>Beyond the recording the player steers.</summary>
        public InputFrame GetInputFrame(int index, float h, float v)
        {
            if (mode == Mode.GoingInCircle)
            {
                circle -= Clock.FrameTime * circleSpeed;
                return new(new(MathF.Cos(circle), 0, MathF.Sin(circle)), index);
            }
            return index >= 0 && index < inputFrames.Count ? inputFrames[index] : new(new(h, 0, v), index);
        }

        public void ClearInputFrames() => inputFrames.Clear();
    }
}
