namespace Knockabout.Data.Tables;

/// <summary>The buttons of a fight, as screens, keys and messages number them.</summary>
public enum FightButton { Main = 1, Jump, Grab, HeadButt, Dance, ItemSlot1, ItemSlot2, Skill, SmallSkill, ItemStick, Sticker }

/// <summary>A release reports a click and then up.</summary>
public enum ButtonEvent { Click = 1, Down, Up }
