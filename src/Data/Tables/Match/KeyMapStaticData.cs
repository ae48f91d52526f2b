using Knockabout.Engine.Input;

namespace Knockabout.Data.Tables;

/// <summary>Which key and which button of a gamepad works which button of the fight.</summary>
public sealed class KeyMapStaticData : BaseStaticData<KeyMapStaticData, KeyBinding>
{
    public override string TableName => "KeyMap";

    public static FightButton? Find(Key key) => Find(b => b.key == key.ToString());

    public static FightButton? Find(PadButton button) => Find(b => b.pad == button.ToString());

    /// <summary>All whose key or button is held just now.</summary>
    public static IEnumerable<FightButton> Down() => Instance.Data
        .Where(b => Enum.TryParse(b.key, out Key key) && Devices.IsDown(key) || Enum.TryParse(b.pad, out PadButton pad) && Devices.IsDown(pad))
        .Select(b => (FightButton)b.ID);

    static FightButton? Find(Func<KeyBinding, bool> isMeant) => (FightButton?)Instance.Data.FirstOrDefault(isMeant)?.ID;
}

/// <summary>The id is a <see cref="FightButton"/>.</summary>
public sealed class KeyBinding : IRow
{
    public int ID { get; init; }
    public string key = "";
    public string pad = "";
}
