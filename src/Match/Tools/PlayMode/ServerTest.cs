/*
 * Holds the host's side of a test as plain data, and adds to the common Puppet a prefab, a spawn
 * point and switches for input.
 */
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Tools;

/// <summary>What the host is to have ready.</summary>
public sealed class ServerTest : Test
{
    public int mapIndex;
    public ServerPuppet[] puppets = [];
    public bool forceDifferentCharacters = true;

    public sealed class ServerPuppet : Puppet
    {
        public string prefab = "";
        public SceneObject? gameObject;
        public int spawnPointId;
        public bool enableInput = true, keyboardInput, joyPadInput;
    }
}
