/*
 * Lists the matches of the profile on show, one row for each. Open empties the list and calls Ask,
 * which sorts the answer and hands it to Show.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Somebody's last matches, the newest first.</summary>
public sealed class UIPlayerGameRecord : UISubView
{
    public UIPlayerGameRecordItem orginalItem = null!;
    public SceneObject emptyTip = null!;

    UIRows<UIPlayerGameRecordItem>? _itemList;

    public void Open()
    {
        Show([]);
        // Showing an empty list has just turned the tip on, but nothing is known before the
        // answer.
        emptyTip.Active = false;
        Ask();
    }

    public void Ask()
    {
        var account = UIPlayerInfoData.GetCurrentUID;
        Lobby.Ask<GetBattleRecordResponse>(this, new GetBattleRecordRequest { Account = account }, answer =>
        {
            // Start times are compared as text, so newest first holds only while their format
            // sorts like the dates.
            if (account == UIPlayerInfoData.GetCurrentUID) Show([.. answer.Records.OrderByDescending(record => record.StartTime, StringComparer.Ordinal)]);
        });
    }

    void Show(IReadOnlyList<BattleResultInfo> records)
    {
        (_itemList ??= new(orginalItem)).Fill(records, (item, record) => item.Open(record));
        emptyTip.Active = records.Count == 0;
    }
}
