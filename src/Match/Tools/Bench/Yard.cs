using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Presentation;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Tools;

/// <summary>A yard full of puppets without a match. The first one is the player's, the others stand about and let everything happen to them.</summary>
public sealed class Yard : Component
{
    const uint Group = 1;
    const float SecondsToComeBack = 1.5f;

    /// <summary>Who stands there: roles of the table.</summary>
    public int[] puppets = [];
    public Vector3[] places = [];

    /// <summary>Everybody but the player's puppet is asleep and falls from above.</summary>
    public bool asleep;

    protected override void OnCreate()
    {
        Bout.Begin(MatchKind.Practice);
        UIFightData.SetInfo(Group, 0, GameSettings.EFFECTIVE_KILL_TIME_THRESHOLD);
        HumanData.SetCurrentPlayerGroupIDAndUID(Group, NameOf(0), 0);
    }

    protected override void OnStart()
    {
        for (int i = 0; i < puppets.Length; i++) Enter(i);
    }

    protected override void OnUpdate()
    {
        for (int i = 0; i < puppets.Length; i++)
            if (HumanData.GetPlayerData(NameOf(i), Group) is { _isDead: true } fallen) BringBack(i, fallen);
        HumanData.GetPlayerData(NameOf(0), Group)?.IncreaseEnergy(float.MaxValue); // skills cost nothing here
    }

    protected override void OnDestroy() => Bout.End();

    public HumanController? Find(int number) => HumanData.GetHumanController(Group, NameOf(number));

    /// <summary>Somebody else takes that place.</summary>
    public void Enter(int number, int role)
    {
        if (Find(number) is not { } before) return;
        HumanData.RemoveHumanData(Group, NameOf(number));
        before.Owner.Root.Destroy();
        puppets[number] = role;
        Enter(number);
    }

    void Enter(int number)
    {
        var actor = new HumanActor(Group, NameOf(number), NameOf(number), puppets[number], 0, (int)GameManager.GameType.LocalPractice);
        HumanData.AddPlayerData(actor, Group);
        var puppet = NetworkEntityManager.CreateCharacter(actor, places[number % places.Length]);
        if (number == 0)
        {
            puppet.Owner.Add<HumanInputHandler>().InitializeInput(puppet);
            CameraManager.Current?.SwitchTarget(puppet.Owner);
        }
        else if (asleep) actor.KnockOut();
    }

    void BringBack(int number, HumanActor fallen)
    {
        HumanData.RemoveHumanData(Group, fallen._uniqueID);
        fallen.mHumanController?.Owner.Root.Destroy(SecondsToComeBack);
        CallAfter(SecondsToComeBack, () => Enter(number));
    }

    static string NameOf(int number) => $"Puppet {number}";
}
