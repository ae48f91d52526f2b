using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Tools;

/// <summary>Puts what another camera sees onto the thing named CopyNpc, once for each time that the flag is set.</summary>
public sealed class CreateRT : Component
{
    const string Wearer = "CopyNpc";

    public bool GrabPass;
    public Camera shotCam = null!;

    ToyView? copyM;
    Mesh? bare;

    /// <summary>The last picture.</summary>
    public Snapshot? tex { get; private set; }

    protected override void OnStart() => GetCopyMaterial();

    protected override void OnLateUpdate()
    {
        if (!GrabPass) return;
        GrabPass = false;
        Snapshot.Ask(shotCam, Show);
    }

    void GetCopyMaterial() => copyM = SceneTree.FindObject(Wearer)?.Get<ToyView>();

    void Show(Snapshot picture)
    {
        tex = picture;
        if (copyM?.Toy is not { } toy) return;
        bare ??= toy.Body.Mesh;
        var worn = picture.On(bare);
        copyM.Toy = new Toy(new Model(() => worn));
    }
}
