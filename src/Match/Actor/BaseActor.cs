using System.Numerics;

namespace Knockabout.Match.Actor;

/// <summary>What characters and props in a match have in common: who they are and where.</summary>
public class BaseActor
{
    public string _uniqueID = "";
    public uint _groupID;
    public int _netID;
    public Vector3 _position;

    /// <summary>Euler angles in degrees.</summary>
    public Vector3 _rotation;
}
