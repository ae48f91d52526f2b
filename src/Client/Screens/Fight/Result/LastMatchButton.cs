using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Screens;

/// <summary>Friends who wait for the next match look at the last one again. It isn't there before the first.</summary>
public sealed class LastMatchButton : Component
{
    protected override void OnStart() => Owner.Active = UIResultData.LastMatchEver is not null;

    void OnClickLastMatch() => UIViewManager.Instance.OpenUI(UINames.UIFightResult);
}
