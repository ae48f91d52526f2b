namespace Knockabout.Client.Tools;

/// <summary>Where a client of a load test pretends to be.</summary>
public sealed class UserInfo
{
    public string uid = "";
    public string name = "";
    public float lat;
    public float lng;
}
