namespace Knockabout.Match.Actor;

/// <summary>Who somebody in a match is.</summary>
public class BaseActor
{
    public string _uniqueID = "";
    public uint _groupID;
    public int _netID;
}
