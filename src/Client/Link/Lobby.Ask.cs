using Google.Protobuf;
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Link;

/// <summary>Questions that the lobby may refuse, and whose answers change what the player has.</summary>
public static partial class Lobby
{
    /// <summary>After so many seconds nobody waits for an answer any longer.</summary>
    const double Patience = 15;

    static readonly Dictionary<Type, Question> open = [];

    record Question(double Since, Action Drop);

    /// <summary>
    /// A refusal is shown, and what has changed is in the stores, before the screen hears of it. Whoever wants to do both
    /// in another way takes <see cref="Request"/>. While an answer is awaited, the same question isn't sent again:
    /// two presses buy one thing.
    /// </summary>
    /// <param name="asker">The screen that asks. If it has closed meanwhile, only the stores learn of the answer.</param>
    /// <param name="onGranted">Only if the lobby agreed.</param>
    /// <param name="onEnd">In any case, also when the line was cut and the answer never comes.</param>
    /// <returns>Whether the question is on its way.</returns>
    public static bool Ask<TAnswer>(Component asker, IMessage request, Action<TAnswer>? onGranted = null, Action? onEnd = null, Told rewards = Told.ByBox) where TAnswer : IMessage
    {
        if (open.TryGetValue(typeof(TAnswer), out var earlier))
        {
            if (Clock.RealTime - earlier.Since < Patience) return false;
            earlier.Drop();
        }
        if (!Link.IsConnected)
        {
            NetworkManager.Screens.Say("View_NoAnswer");
            onEnd?.Invoke();
            return false;
        }
        Listen<TAnswer>(Take);
        open[typeof(TAnswer)] = new(Clock.RealTime, End);
        return Send(request);

        void Take(TAnswer answer)
        {
            Ignore<TAnswer>(Take);
            open.Remove(typeof(TAnswer));
            bool isGranted = Apply(answer, rewards);
            if (!asker.Exists()) return;
            if (isGranted) onGranted?.Invoke(answer);
            onEnd?.Invoke();
        }

        void End()
        {
            Ignore<TAnswer>(Take);
            open.Remove(typeof(TAnswer));
            if (asker.Exists()) onEnd?.Invoke();
        }
    }

    /// <summary>Shows a refusal, or takes over what the answer has changed.</summary>
    /// <returns>Whether the lobby agreed.</returns>
    public static bool Apply(IMessage answer, Told rewards = Told.ByBox)
    {
        if (Read(answer, "code") is int code and not 0)
        {
            NetworkManager.Screens.ShowError(code);
            return false;
        }
        var change = (Read(answer, "changedData") ?? Read(answer, "changeData")) as RoleChangedData;
        UIPlayerData.ChangePlayerData(change, rewards != Told.Not, rewards == Told.ByScreen, showBattleStar: true);
        return true;
    }

    /// <summary>The line was cut: what was asked before is never answered.</summary>
    internal static void DropQuestions()
    {
        foreach (var question in open.Values.ToArray()) question.Drop();
    }

    static object? Read(IMessage answer, string field) => answer.Descriptor.FindFieldByName(field)?.Accessor.GetValue(answer);
}
