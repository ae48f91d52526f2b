using System.Collections;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The profile of whoever is on top of <see cref="UIPlayerInfoData"/>.</summary>
public sealed class UIPlayerInfo : UIView
{
    /// <summary>The pages; those that <see cref="OpenNext"/> doesn't know stay empty.</summary>
    public enum ViewNames { None, Main, Support, Photo, Game, Role, Message }

    /// <summary>By <see cref="ViewNames"/>.</summary>
    public ButtonToggle?[] leftToggles = [];
    public SceneObject subViewParent = null!;

    readonly Dictionary<ViewNames, UISubView> pages = [];

    ViewNames _currentView;
    Routine? delayOpenViewHandle;
    SocialUserInfo? cachedSocialUserInfo;

    /// <summary>Whoever comes back from the fans stands where they went in.</summary>
    UIControl? wayToFans;

    public override string UIName => "PlayerInfoView";

    /// <summary>The old page goes at once; the new one is made in the next tick, so that two quick clicks make only one.</summary>
    public ViewNames currentView
    {
        get => _currentView;
        set
        {
            if (value == _currentView) return;
            delayOpenViewHandle?.Stop();
            if (pages.TryGetValue(_currentView, out var old)) old.Owner.Active = false;
            _currentView = value;
            delayOpenViewHandle = StartRoutine(OpenNext());
        }
    }

    public override void OnShow() => OpenDefault();

    /// <summary>Begins anew with the first page.</summary>
    public void OpenDefault()
    {
        currentView = ViewNames.None;
        var first = leftToggles[(int)ViewNames.Main]!;
        first.isOn = false;
        first.isOn = true;
    }

    void SwitchCurrentView(ViewNames view) => currentView = view;

    void OpenSupportView(SocialUserInfo info)
    {
        (cachedSocialUserInfo, wayToFans) = (info, UIFocus.Current);
        currentView = ViewNames.Support;
    }

    void OnMainToggleChanged(bool isOn) => Turn(isOn, ViewNames.Main);

    /// <summary>The tab stays lit while the fans of that player are shown, and leads back from them.</summary>
    void OnClickMainToggle() => currentView = ViewNames.Main;

    void OnGameToggleChanged(bool isOn) => Turn(isOn, ViewNames.Game);

    void Turn(bool isOn, ViewNames view)
    {
        if (isOn) currentView = view;
    }

    /// <summary>To the profile before, or out.</summary>
    void OnClickBackBtn()
    {
        bool hasAnother = UIPlayerInfoData.CurrentDepth > 1;
        UIPlayerInfoData.CloseTop();
        if (hasAnother) OpenDefault();
        else UIViewManager.Instance.DestroyUI(UINames.UIPlayerInfo);
    }

    IEnumerator OpenNext()
    {
        yield return null;
        switch (_currentView)
        {
            case ViewNames.Main: Page<UIPlayerMain>().Open(OpenSupportView); break;
            case ViewNames.Support: Page<UIPlayerSupport>().Open(SwitchCurrentView, cachedSocialUserInfo!); break;
            case ViewNames.Game: Page<UIPlayerGame>().Open(); break;
        }
        if (_currentView == ViewNames.Support || wayToFans is not { } way) yield break;
        wayToFans = null;
        if (_currentView != ViewNames.Main || cachedSocialUserInfo?.Account != UIPlayerInfoData.GetCurrentUID) yield break; // a fan's own profile begins anew
        while (pages[ViewNames.Main].myCanvasGroup.Alpha < 1) yield return null; // the lobby is asked anew
        UIFocus.GoOnTo(way);
    }

    /// <summary>The one to show, made when it is first needed: it has the template of its name.</summary>
    T Page<T>() where T : UISubView
    {
        if (!pages.TryGetValue(_currentView, out var page)) pages[_currentView] = page = UITemplates.Create($"{_currentView}", subViewParent)!.Get<T>()!;
        return (T)page;
    }
}
