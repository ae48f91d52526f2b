using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>Lets what it sits on pop up when it appears.</summary>
public class UIViewAnimation : Component
{
    const float From = 0.5f, Over = 1.06f, Back = 0.07f;

    protected virtual SceneObject Target => Owner;

    protected virtual float Seconds => 0.15f;

    public virtual void Init() => Target.LocalScale = new(From, From, 1);

    public virtual void Play() => Target.ScaleTo(Over, Seconds).InRealTime().Then(() => Target.ScaleTo(1, Back).InRealTime());

    protected override void OnCreate()
    {
        Init();
        Play();
    }
}

/// <summary>The same for every dialog.</summary>
[ComesWith("dialog")]
public class UIMessageAnimation : UIViewAnimation;

/// <summary>The same for a part of a dialog: its shade stays as it is.</summary>
public sealed class UIMessageAnimation2 : UIViewAnimation
{
    public SceneObject scaleTarget = null!;

    protected override SceneObject Target => scaleTarget;

    protected override float Seconds => 0.125f;
}

/// <summary>Lets a toast pop up from nothing.</summary>
[ComesWith("toast")]
public sealed class UIToasteAnimation : UIViewAnimation
{
    public override void Init() => Owner.LocalScale = new(0, 0, 1);

    public override void Play() => Owner.ScaleTo(1.1f, 0.25f).InRealTime().Then(() => Owner.ScaleTo(1, 0.1f).InRealTime());
}
