namespace Knockabout.Match.Tools;

/// <summary>Who enters which match.</summary>
public sealed class ClientTest : Test
{
    public string gameServerIP = "127.0.0.1";
    public int gameServerPort = 6000;
    public string userName = "BLA";
    public CharacterId characterID = CharacterId.Bear;
    public Puppet puppet = new();

    /// <summary>Words of recorded walks for rows of the table Role. They name other animals than the puppets are: Bear is Shabao, a shark.</summary>
    public enum CharacterId { Dog = 10001, Panda = 10002, Cat = 10003, Bear = 10006, Tuzi = 10009 }
}
