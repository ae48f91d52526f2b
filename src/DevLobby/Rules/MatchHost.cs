using System.ComponentModel;
using System.Diagnostics;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;
using Knockabout.DevLobby.Link;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;

namespace Knockabout.DevLobby.Rules;

/// <summary>A process that plays one match. It ends when its standard input closes, so that it never outlives the lobby.</summary>
sealed class MatchHost : IDisposable
{
    readonly Process process;

    /// <summary>By which the process shows that it is the one that was started. A command line could be read by others.</summary>
    readonly string secret = Credentials.Secret();

    MatchHost(Process process, IPAddress? orderer) => (this.process, Orderer) = (process, orderer);

    /// <summary>Where the first of its players was when it began.</summary>
    public IPAddress? Orderer { get; }

    /// <summary>Its connection to the lobby, once it has shown who it is.</summary>
    public Session? Session { get; private set; }

    /// <summary>Where players find the match; 0 until it listens.</summary>
    public int Port { get; private set; }

    public double Begun { get; } = Clock.RealTime;

    /// <summary>Also before it has reached the lobby.</summary>
    public bool IsDead => process.HasExited;

    /// <summary>The arena is loaded.</summary>
    public bool IsReady { get; set; }

    /// <summary>The match is over.</summary>
    public bool HasReported { get; set; }

    /// <summary>Null if there is no such program, which the log then says.</summary>
    /// <param name="firstPort">0 leaves the choice to the program.</param>
    public static MatchHost? Start(string program, string content, int lobbyPort, int firstPort, IPAddress? orderer)
    {
        string[] ports = firstPort == 0 ? [] : ["--port", $"{firstPort}"];
        var order = new ProcessStartInfo(program, ["--match-host", "--lobby", $"127.0.0.1:{lobbyPort}", "--data", Folders.Data, "--content", content, .. ports]) { RedirectStandardInput = true };
        try
        {
            var host = new MatchHost(Process.Start(order)!, orderer);
            host.process.StandardInput.WriteLine(host.secret);
            host.process.StandardInput.Flush();
            return host;
        }
        catch (Exception e) when (e is Win32Exception or IOException)
        {
            Log.Error($"No match can be played: {program}: {e.Message}");
            return null;
        }
    }

    public bool Admit(Session session, VerifyRequest request)
    {
        if (Session is not null || !CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(request.VerifyCode), Encoding.UTF8.GetBytes(secret))) return false;
        (Session, Port) = (session, request.Port);
        session.Welcome(new(Limits.Burst, Limits.Pace));
        return true;
    }

    public void Send(IMessage message) => Session?.Send(message);

    /// <summary>It has nothing to save, and one that is still starting wouldn't notice for a while that nobody wants it.</summary>
    public void Dispose()
    {
        process.Kill();
        process.Dispose();
    }
}
