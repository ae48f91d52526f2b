using System.Collections;
using System.Security.Cryptography;
using Knockabout.Client.Views;
using Knockabout.Engine.Settings;

namespace Knockabout.Client.Screens;

/// <summary>A friend's router gives their machine another address now and then. Whoever comes there should still be who they were.</summary>
public sealed partial class LoginDriver
{
    const string AccountAt = "Account@";

    bool isKnown;

    /// <summary>All accounts that the player has or had at some address.</summary>
    static (string Place, string Kept)[] Accounts =>
        [.. Preferences.KeysFrom(AccountAt).Where(key => key.Contains(':')).Select(key => (key[AccountAt.Length..].Split(' ')[0], Preferences.GetText(key))).DistinctBy(known => known.Item2)];

    /// <summary>Under what address the player's own notes on this lobby began, such as the talks with friends.</summary>
    static string FirstPlace(string kept, string place) => Preferences.GetText($"First@{Digest.Of(kept)}", Preferences.GetText($"First@{place}", place));

    /// <summary>Another lobby may have been at this address before, or this one has lost everybody: the same number was somebody else there, with talks and letters of their own.</summary>
    static void BeginNotes(string kept)
    {
        bool isTaken = Accounts.Any(known => known.Kept != kept && known.Kept.Split(' ')[0] == kept.Split(' ')[0] && FirstPlace(known.Kept, known.Place) == FirstPlace(kept, AccountServer));
        if (isTaken) Preferences.Set($"First@{Digest.Of(kept)}", $"{AccountServer} {Digest.Of(kept)[..8]}");
    }

    /// <summary>The key goes there after the player's own yes: a stranger's lobby could have passed the question on.</summary>
    IEnumerator FindMovedLobby()
    {
        foreach (var (place, kept) in Accounts)
        {
            if (kept.Split(' ') is not [var account, var key]) continue;
            yield return AskFor(account, key);
            if (failure is not null) yield break;
            if (!isKnown) continue;

            var answer = DialogResult.None;
            while (answer == DialogResult.None)
            {
                bool isOver = false;
                UIMessageBox.Show(UIUtilities.Say("Login_Moved", place), "Login_MovedYes", "Login_MovedNo", null, null, said => (answer, isOver) = (said, true));
                while (!isOver) yield return null;
            }
            if (answer != DialogResult.Confirm) continue;
            Preferences.Set($"First@{Digest.Of(kept)}", FirstPlace(kept, place)); // by account: another lobby may have either address tomorrow
            Preferences.Set(AccountKey, $"{account} {key}");
            yield break;
        }
    }

    /// <summary>Whether this lobby has that player. Only the one that keeps an account can answer for it, and hears no key before.</summary>
    IEnumerator AskFor(string account, string key)
    {
        var question = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
        yield return Ask(new { account, question });
        isKnown = ticket?.proof == Digest.Of(question, Digest.Of(key));
        ticket = null;
    }
}
