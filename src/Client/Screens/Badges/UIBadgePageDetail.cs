using System.Globalization;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>What the badges of a jacket do together, a row for each thing.</summary>
public class UIBadgePageDetail : Component
{
    /// <summary>In the order of <see cref="BadgeStaticData.Sum"/>.</summary>
    static readonly string[] names =
    [
        "拳击攻击力", "头槌攻击力", "暴击率", "暴击伤害", "技能积攒速度", "血量", "加速能力", "恢复速度",
        "抗暴率", "抗暴伤害", "炸弹类道具威力", "陷阱类道具威力", "枪械类道具威力", "装备类道具威力", "增益类道具威力",
    ];

    public BadgeSumRow item = null!;

    UIRows<BadgeSumRow>? rows;

    public virtual void Open(UIPlayerBadgePage pageData)
    {
        Owner.Active = true;
        (rows ??= new(item)).Fill([.. Sums(pageData.badgeDic.Values)], (row, sum) => (row.nameText.Text, row.valueText.Text) = sum);
    }

    /// <summary>What a single badge does: its words alone don't tell a cheap one from a dear one.</summary>
    public static string Tell(Badge badge) => string.Join('\n', Sums([badge.ID]).Select(sum => UIUtilities.Say("Badge_Adds", sum.Name, sum.Value)));

    public void Close() => Owner.Active = false;

    static IEnumerable<(string Name, string Value)> Sums(IEnumerable<int> badges) =>
        from sum in names.Zip(BadgeStaticData.Sum(badges))
        where sum.Second != 0
        select (UITexts.Say(sum.First), sum.Second.ToString("+0.##;-0.##", CultureInfo.InvariantCulture));
}

public sealed class BadgeSumRow : Component
{
    public UIText nameText = null!;
    public UIText valueText = null!;
}
