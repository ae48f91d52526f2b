using System.Collections;
using Google.Protobuf;
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Link;

/// <summary>Questions that the lobby may refuse, and whose answers change what the player has.</summary>
public static partial class Lobby
{
    /// <summary>After so many seconds nobody waits for an answer any longer.</summary>
    const float Patience = 15;

    /// <summary>An answer doesn't say what was asked, so of each kind only the first is on its way and the others wait for their turn.</summary>
    static readonly List<Question> open = [];

    /// <summary>Their screens have been told that no answer came. If it comes after all, what it grants is the player's.</summary>
    static readonly List<Question> overdue = [];

    sealed record Question(Type Kind, Component Asker, IMessage Request, Action<IMessage?> End);

    /// <summary>
    /// A refusal is shown, and what has changed is in the stores, before the screen hears of it. Whoever wants to do both
    /// in another way takes <see cref="Request"/>. While an answer is awaited, the same question isn't sent again:
    /// two presses buy one thing.
    /// </summary>
    /// <param name="asker">The screen that asks. If it has closed meanwhile, only the stores learn of the answer.</param>
    /// <param name="onGranted">Only if the lobby agreed.</param>
    /// <param name="learn">What the stores have to know besides what has changed. Also if the screen has closed meanwhile.</param>
    /// <param name="learnRefusal">Hears why the lobby refused, as some reasons mean that the stores are out of date. Also if the screen has closed meanwhile.</param>
    /// <param name="onEnd">In any case, also when the line was cut and the answer never comes; once more when it comes too late.</param>
    /// <returns>Whether the question is new and will be answered.</returns>
    public static bool Ask<TAnswer>(Component asker, IMessage request, Action<TAnswer>? onGranted = null, Action? onEnd = null, Told rewards = Told.ByBox, Action<TAnswer>? learn = null, Action<int>? learnRefusal = null) where TAnswer : IMessage
    {
        var last = open.FindLast(question => question.Kind == typeof(TAnswer));
        if (last?.Asker == asker && last.Request.Equals(request)) return false;
        if (!Link.IsConnected)
        {
            NetworkManager.Screens.Say("View_NoAnswer");
            onEnd?.Invoke();
            return false;
        }
        Keep<TAnswer>(Hear);
        var question = new Question(typeof(TAnswer), asker, request, End);
        open.Add(question);
        if (last is null) Pose(question);
        return true;

        void End(IMessage? answer)
        {
            bool isGranted = answer is not null && Apply(answer, rewards == Told.ByScreen && !asker.Exists() ? Told.ByBox : rewards);
            if (isGranted) Loop.Guard(() => learn?.Invoke((TAnswer)answer!));
            else if (answer is not null) Loop.Guard(() => learnRefusal?.Invoke((int)Read(answer, "code")!));
            if (!asker.Exists()) return;
            if (isGranted) Loop.Guard(() => onGranted?.Invoke((TAnswer)answer!));
            onEnd?.Invoke(); // whatever the screen can't show, its buttons come back to life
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
        Loop.Guard(() => UIPlayerData.ChangePlayerData(change, rewards == Told.ByBox, useEventShowRewards: false, showBattleStar: true));
        return true;
    }

    /// <summary>The line was cut: what was asked before is never answered.</summary>
    internal static void DropQuestions()
    {
        var dropped = open.ToArray();
        open.Clear();
        overdue.Clear();
        foreach (var question in dropped) Loop.Guard(() => question.End(null));
    }

    static void Pose(Question question)
    {
        Send(question.Request);
        Link.StartRoutine(LosePatience(question));
    }

    static IEnumerator LosePatience(Question question)
    {
        yield return Wait.RealSeconds(Patience);
        if (!open.Contains(question)) yield break;
        overdue.Add(question);
        if (question.Asker.Exists()) NetworkManager.Screens.Say("View_NoAnswer");
        Finish(question, null);
    }

    static void Hear<TAnswer>(TAnswer answer) where TAnswer : IMessage
    {
        if (open.Find(IsMeant) is { } awaited) Finish(awaited, answer);
        else if (overdue.Find(IsMeant) is { } late && overdue.Remove(late)) late.End(answer);

        static bool IsMeant(Question question) => question.Kind == typeof(TAnswer);
    }

    static void Finish(Question question, IMessage? answer)
    {
        if (!open.Remove(question)) return;
        if (open.Find(next => next.Kind == question.Kind) is { } next) Pose(next);
        question.End(answer);
    }

    static object? Read(IMessage answer, string field) => answer.Descriptor.FindFieldByName(field)?.Accessor.GetValue(answer);
}
