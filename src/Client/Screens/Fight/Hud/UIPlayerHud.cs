using System.Numerics;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>
/// A puppet's name, the leader's crown, and after a hit for a moment how much it can still take. Rivals are named only where
/// it matters, and the player's own puppet is "You", below an arrow. Whoever only watches has it over the one they look at.
/// </summary>
public sealed class UIPlayerHud : UIHudBase, IPlayerHud
{
    const float HeadOverHips = 1.82f, HatsHeight = 0.4f, SleeperOverHips = 1, SinksAtOnce = 0.15f;
    const float TrailWaits = 1, NameHeight = 30, Outline = 4, BarHeight = 22, ArrowHeight = 60, HintHeight = 130, HintWidth = 440, FlagWidth = 34, StarWidth = 60, ClockHeight = 140, TopHeight = 118, CrownHeight = 26, StickerWidth = 150, StickerHeight = 166, StickerGap = 16, Aside = 16;

    /// <summary>What the buttons take up at the lower right, where they are in one column above the others, and the bar of energy below.</summary>
    const float ButtonsWidth = 370, ButtonsHeight = 500, ColumnWidth = 110, ColumnBegins = 300, BarBelow = 76;

    /// <summary>How far the clock may push the mark down before it is all beside the face, from where on no face is in the picture, and how far aside that is.</summary>
    const float FaceHeight = 80, OutOfSight = 300, BesideFace = 110;

    /// <summary>The parts of the way aside at which the arrow turns to the face, and back. A triangle that is turned half-way seems to point up.</summary>
    const float TurnsAside = 0.6f, TurnsBack = 0.3f;

    /// <summary>How much farther it is back to the right side of the face than to the left one, or it would jump to and fro beside whoever sways.</summary>
    const float StaysLeft = 120;

    /// <summary>Metres from the player's own puppet, and seconds after a hit, within which a rival is named.</summary>
    const float Near = 2.2f, JustNow = 2;
    const float PopUpTime = 0.8f, PopUpGrows = 0.2f, PopUpRise = 90;

    public UIText _userName = null!;
    public UIImage _flag = null!;
    public SceneObject Crown = null!;
    public UISlider _slider = null!;
    public UISlider DelaySlider = null!;
    public SceneObject _bountyStar = null!;
    public UIText damageTextPrefab = null!;
    public UIText RecoverText = null!;
    public SceneObject arrow = null!;
    public SceneObject wakeUp = null!;
    public SceneObject sticker = null!;

    HumanController? human;
    SceneObject? decoy;
    float nameWidth;
    bool hasFlag;
    float trailTime;
    bool carriesBounty, isHidden;
    double lastBlow = double.NegativeInfinity;
    float overHips = HeadOverHips, hat, side = 1;

    /// <summary>The arrow points from the side.</summary>
    bool isBeside;

    Tween? trail, reward;

    /// <summary>Over the head of a grown puppet, too; close over who lies there, or it would seem to be about whoever stands behind.</summary>
    protected override Vector3 Offset => new(0, overHips * (Target?.LocalScale.Y ?? 1), 0);

    public override Vector2 Room => _userName.Owner.Active || carriesBounty ? new Vector2(Width, Above + Below) * UIScreen.Scale : default;

    public override float Rise => (Above - Below) / 2 * UIScreen.Scale;

    /// <summary>Others make room for the player's own.</summary>
    public override bool IsOwn => decoy is null && human is { IsLocalPlayer: true };

    public override bool IsSpeaking => sticker.Get<UIFightEmoticon>()!.bubble.Active;

    bool HasArrow => IsOwn || decoy is null && human is not null && Fight?.Watched == human._humanActor;

    float Width => wakeUp.Active ? HintWidth : (_userName.Owner.Active ? nameWidth : 0) + (carriesBounty ? StarWidth : 0);

    float Height => NameHeight + (wakeUp.Active ? HintHeight : MarkHeight);

    /// <summary>What hangs below the name.</summary>
    float MarkHeight => arrow.Active ? ArrowHeight : _slider.Owner.Active ? BarHeight : 0;

    /// <summary>A crown pushes the name down by as much as it stands out itself, and so does a star.</summary>
    float Pushed => NameHeight / 2 + (Crown.Active ? CrownHeight : 0) + (carriesBounty ? (StarWidth - NameHeight) / 2 : 0);

    float Above => Pushed + Outline + (wakeUp.Active ? HintHeight : 0);

    float Below => Pushed + (wakeUp.Active ? 0 : MarkHeight);

    static UIFight? Fight => UIViewManager.Instance.GetUIView(UINames.UIFight) as UIFight;

    static UIFightKillEvent? News => UIViewManager.Instance.GetUIView(UINames.UIFightKillEvent) as UIFightKillEvent;

    static UIFightScore? Score => UIViewManager.Instance.GetUIView(UINames.UIFightScore) as UIFightScore;

    /// <summary>A frozen puppet has another body, and the mark stays with it.</summary>
    public override bool IsValid => human.Exists() && (decoy is null || decoy.Exists());

    /// <param name="decoyHips">Where the name hangs instead over somebody who only looks the same.</param>
    public void SetInformation(HumanController whose, SceneObject? decoyHips = null)
    {
        (human, decoy) = (whose, decoyHips);
        bool isFriend = IsFriend(whose);
        hat = UIFightData.GetRoleBattleSkinView(whose.GetActorUID()) is { Decoration1: > 0 } ? HatsHeight : 0; // it is worn to be seen
        _userName.Text = IsOwn ? UITexts.Say("Tutorial_MyName") : whose.IsLocalPlayer ? "" : UIUtilities.NameOf(whose.GetPlayerName()); // the player's own decoy has none
        _flag.Owner.Active = hasFlag = UISinglePlayerData.PlayerFlagDic.TryGetValue(whose.GetActorUID(), out var flag);
        _flag.Sprite = flag ?? "";
        nameWidth = _userName.PreferredWidth + (hasFlag ? FlagWidth : 0);
        _slider.Get<UIGraphic>()!["tone"] = IsOwn ? "sun" : isFriend ? "sky" : "coral";
        _userName["tone"] = IsOwn ? "sun" : isFriend ? "crystal" : "cream";
        arrow.Active = HasArrow;
        _slider.SetSilently(1);
        DelaySlider.SetSilently(1);
        ShowBars(false);
        Crown.Active = false;
        if (decoy is not null && whose.theUIPlayerHUD is UIPlayerHud original)
            (Crown.Active, _userName.Colour, lastBlow) = (original.Crown.Active, original._userName.Colour, original.lastBlow);
    }

    internal bool IsOver(uint groupID, string uniqueID) => human.Exists() && human.GetActorUID() == uniqueID && human.GetActorGroupID() == groupID;

    public void ShowPlayerHud(bool isShow)
    {
        isHidden = !isShow;
        arrow.Active = isShow && HasArrow;
        ShowName(isShow && IsNamed());
        foreach (var mark in (SceneObject[])[Crown, _bountyStar]) mark.GetOrAdd<CanvasGroup>().Alpha = isShow ? 1 : 0;
    }

    public void ResetCrown(int RankNum) => Crown.Active = RankNum == 0;

    public void SetSlider(float num)
    {
        reward?.Kill();
        float share = Math.Clamp(num / Math.Max(human?.GetMaxHp() ?? 100, 1), 0, 1);
        _slider.SetSilently(share);
        _userName.Colour = share < 1 ? new Colour(255, (byte)(255 * share), (byte)(255 * share)) : null; // unhurt, it tells friend from foe
        if (DelaySlider.Value > share) return;
        DelaySlider.SetSilently(share); // healed, there is nothing to trail behind any more
        trailTime = 0;
        ShowBars(false);
    }

    /// <summary>A reward, which the bar has counted already, is seen filling it.</summary>
    public void PopUpDamage(float damage, bool isACriticalHit)
    {
        if (!isACriticalHit) return;
        PopUp(RecoverText, $"+{(int)-damage}", 1);
        ShowBars(true);
        float full = _slider.Value;
        _slider.SetSilently(full + damage / (human?.GetMaxHp() ?? 100));
        reward = _slider.Get<UIGraphic>()!.FillTo(full, 1).Then(() => ShowBars(false));
    }

    /// <summary>What lies behind the clock, the list of points or the news would only shine through.</summary>
    protected override Vector2 KeepInSight(Vector2 place)
    {
        float top = (NameHeight + (Crown.Active ? CrownHeight : 0)) * UIScreen.Scale;
        if (IsOwn) place = KeepOwnInSight(place);
        else
        {
            place.Y += Math.Clamp(top - place.Y, 0, top); // name and crown are whole below the upper edge, but whoever is far above it takes them along
            Owner.GetOrAdd<CanvasGroup>().Alpha = IsCovered(Lifted(place)) ? 0 : 1;
        }
        ShowSticker(Lifted(place), new(0, top));
        return place;
    }

    /// <summary>Whole at the edge of the picture and below what stands at its top, too, where it takes the name's place; but whoever has left it takes theirs along.</summary>
    void ShowSticker(Vector2 place, Vector2 above)
    {
        var size = new Vector2(StickerWidth, StickerHeight) * UIScreen.Scale;
        var overHint = new Vector2(0, wakeUp.Active ? HintHeight : 0) * UIScreen.Scale;
        var middle = place - above - overHint - size with { X = 0 } / 2;
        var way = Vector2.Clamp(Vector2.Clamp(middle, size / 2 + new Vector2(0, TopHeight * UIScreen.Scale), Devices.ScreenSize - size / 2) - middle, -size, size + above);
        var shown = sticker.Get<UIFightEmoticon>()!;
        shown.Move((way - overHint) / UIScreen.Scale);
        bool isOverName = shown.bubble.IsActive && way.Y > StickerGap * UIScreen.Scale;
        foreach (var mark in (SceneObject[])[_userName.Owner, _flag.Owner, arrow]) mark.GetOrAdd<CanvasGroup>().Alpha = isOverName ? 0 : 1;
        foreach (var mark in (SceneObject[])[Crown, _bountyStar]) mark.GetOrAdd<CanvasGroup>().Alpha = isOverName || isHidden ? 0 : 1; // they would lie on its face
        bool isCovered = Score?.EndOver(middle + way, size) is not null || !IsOwn && place.Y > Devices.ScreenSize.Y; // below the picture it would point at nobody
        sticker.GetOrAdd<CanvasGroup>().Alpha = isCovered || HidesWakeUp(place) || wakeUp.Active && isOverName ? 0 : 1;
    }

    /// <summary>Through somebody else's sticker nobody could read how to wake.</summary>
    bool HidesWakeUp(Vector2 place)
    {
        if (IsOwn || LocalPlayer.Character?.theUIPlayerHUD is not UIPlayerHud { wakeUp.Active: true, Place: { } own }) return false;
        var apart = Vector2.Abs(place - own) / UIScreen.Scale;
        return apart.X < (StickerWidth + HintWidth / 2) / 2 && apart.Y < StickerHeight;
    }

    /// <summary>Who is thrown out of the picture, or behind the clock or the list of points, still sees how to wake.</summary>
    Vector2 KeepOwnInSight(Vector2 place)
    {
        var margin = new Vector2(Width / 2 + Aside, ClockHeight + Height) * UIScreen.Scale;
        var corner = Devices.ScreenSize - new Vector2(margin.X, BarBelow * UIScreen.Scale);
        if (wakeUp.Active) corner.X -= ButtonsAt((Devices.ScreenSize.Y - place.Y) / UIScreen.Scale) * UIScreen.Scale;
        place = KeepOffFace(place, Vector2.Clamp(place, margin, corner));
        var middle = place - new Vector2(0, Height / 2) * UIScreen.Scale;
        return Score?.EndOver(middle, new Vector2(Width, Height) * UIScreen.Scale) is { } end ? place with { X = end + margin.X } : place;
    }

    /// <summary>How wide they are so far above the lower edge: farther off than it must be, the hint would be over somebody else.</summary>
    static float ButtonsAt(float height) => height > ButtonsHeight ? 0 : float.Lerp(ButtonsWidth, ColumnWidth, Math.Clamp(height / ColumnBegins * 2 - 1, 0, 1));

    /// <summary>On high ground the clock pushes the mark down onto the puppet: it slides round the head, and points there from the side.</summary>
    Vector2 KeepOffFace(Vector2 wanted, Vector2 kept)
    {
        float pushed = wakeUp.Active ? 0 : (kept.Y - wanted.Y) / UIScreen.Scale;
        side = wanted.X < Devices.ScreenSize.X - (ButtonsWidth + (side < 0 ? StaysLeft : 0)) * UIScreen.Scale ? 1 : -1;
        float share = Math.Clamp(MathF.Min(pushed, OutOfSight - pushed) / FaceHeight, 0, 1) * side;
        isBeside = MathF.Abs(share) > (isBeside ? TurnsBack : TurnsAside);
        arrow.LocalAngles = new(0, 0, isBeside ? -90 * side : 0);
        return kept with { X = kept.X + share * BesideFace * UIScreen.Scale };
    }

    /// <summary>The bar is below the name.</summary>
    bool IsCovered(Vector2 name)
    {
        var (middle, size) = (name + new Vector2(0, Height - NameHeight) / 2 * UIScreen.Scale, new Vector2(Width, Height) * UIScreen.Scale);
        return Score?.EndOver(middle, size) is not null || News?.Covers(middle, size) == true;
    }

    protected override void OnEnable() => ActorEvents.OnActorStaminaChanged += ShowBlow;

    protected override void OnDisable() => ActorEvents.OnActorStaminaChanged -= ShowBlow;

    protected override void OnUpdate()
    {
        if (human.Exists())
        {
            Target = decoy ?? human._interactionSystem.hips.ActingBody.Owner;
            ShowBounty(human._humanActor.GetBountyValue() > 0);
            overHips += ((human.ContainStatus(BaseStatus.bsUnconcious) ? SleeperOverHips : HeadOverHips + hat) - overHips) * SinksAtOnce;
            ShowOneThing(isAsleep: IsOwn && human.ContainStatus(BaseStatus.bsUnconcious) && !human._interactionSystem.FallsOut); // nobody wakes in time for that
        }
        if (!_userName.Owner.Active || DelaySlider.Value <= _slider.Value || trail is { IsOver: false }) return;
        ShowBars(true);
        trailTime += Clock.FrameTime;
        if (trailTime < TrailWaits) return;
        trailTime = 0;
        trail = DelaySlider.Get<UIGraphic>()!.FillTo(_slider.Value, 0.5f).With(Easing.QuadIn).Then(() => ShowBars(false));
    }

    /// <summary>A blow that was dealt before the match ended may land after it.</summary>
    protected override void OnDestroy()
    {
        if (decoy is null) human?.theUIPlayerHUD = null;
    }

    /// <summary>Who is out cold sees how to wake, and nothing else over the head but what they say themselves.</summary>
    void ShowOneThing(bool isAsleep)
    {
        wakeUp.Active = !isHidden && isAsleep;
        arrow.Active = !isHidden && HasArrow && !isAsleep;
        ShowName(!isHidden && !isAsleep && IsNamed());
    }

    void ShowName(bool isShown)
    {
        _userName.Owner.Active = isShown;
        _flag.Owner.Active = isShown && hasFlag;
        if (!isShown) ShowBars(false);
    }

    /// <summary>Twelve names at once say nothing. Who only watches sees all, who is out cold only how to wake.</summary>
    bool IsNamed()
    {
        if (human is null || LocalPlayer.Character is not { Owner.IsActive: true } me || me.ContainStatus(BaseStatus.bsDead)) return true;
        if (me.ContainStatus(BaseStatus.bsUnconcious)) return false;
        if (IsFriend(human) || carriesBounty) return true; // without a name the star seems to be that of whoever stands closest
        return Clock.Time - lastBlow < JustNow || me._humanActor.WasHitBy(human.GetActorUID(), JustNow)
            || Vector3.Distance(Target!.Position, me._interactionSystem.hips.ActingBody.Owner.Position) < Near;
    }

    void ShowBounty(bool isCarried)
    {
        if (isCarried == carriesBounty) return;
        _bountyStar.Active = carriesBounty = isCarried;
    }

    void ShowBlow(uint groupID, string uniqueID, ActorEvents.PlayerStaminaChangeInfo blow)
    {
        if (blow.damagedStamina < 1 || !IsOver(groupID, uniqueID)) return;
        lastBlow = Clock.Time;
        if (decoy is not null) return; // nobody has hit that
        var number = PopUp(damageTextPrefab, $"-{(int)blow.damagedStamina}", blow.isACriticalHit ? 1.5f : 1);
        if (blow.isACriticalHit) number["tone"] = "sun";
    }

    /// <summary>A number that jumps up, grows, and fades on its way.</summary>
    static UIText PopUp(UIText template, string words, float size)
    {
        var number = Templates.Clone(template.Owner, template.Owner.Parent).Get<UIText>()!;
        (number.Owner.Active, number.Text, number.Owner.Smooth) = (true, words, true);
        var group = number.Owner.GetOrAdd<CanvasGroup>();
        var from = number.Rect.AnchoredPosition;
        Tween.Run(number.Owner, PopUpTime, part =>
        {
            float time = part * PopUpTime, fading = MathF.Max(0, (time - PopUpGrows) / (PopUpTime - PopUpGrows));
            float scale = size * (time < PopUpGrows ? 0.5f + time / PopUpGrows / 2 : 1 - fading);
            number.Owner.LocalScale = new Vector3(scale, scale, 1);
            number.Rect.AnchoredPosition = from + new Vector2(0, PopUpRise * part);
            group.Alpha = 1 - fading;
        }).With(Easing.Linear).Then(number.Owner.Destroy);
        return number;
    }

    void ShowBars(bool areShown) => (_slider.Owner.Active, DelaySlider.Owner.Active) = (areShown, areShown);

    static bool IsFriend(HumanController whose) => whose._humanActor is { } actor && (actor.IsLocalPlayer || actor.IsOnPlayersSide);
}
