using System.Collections;
using System.Text;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol.Wire;

namespace Knockabout.Client.Link;

/// <summary>A web server's answer. Read it inside the callback.</summary>
public sealed record WebResponse(byte[] Data)
{
    public string Text => Encoding.UTF8.GetString(Data);
}

/// <summary>Web requests as routines: each ends with one call that tells whether it went well.</summary>
public sealed class WebRequestManager : ComponentSingleton<WebRequestManager>
{
    /// <summary>What a request's text may not contain as it is, besides everything outside plain ASCII.</summary>
    const string Escaped = "@&;:<>=?\"'/\\!#%+$,{}|^[]` ";

    /// <summary>Bytes of an answer, all of which is kept in memory. Lists and voices are far shorter, but a stranger's lobby may talk without end.</summary>
    const int LongestAnswer = 4 << 20;

    static readonly HttpClient client = OpenWeb();

    /// <summary>Straight to the server, as the line to the lobby goes: the proxy of a company or a school knows neither this machine nor the one in the next room.</summary>
    public static HttpClient OpenWeb() => new(new SocketsHttpHandler { UseProxy = false }) { Timeout = Timeout.InfiniteTimeSpan, MaxResponseContentBufferSize = LongestAnswer };

    public static IEnumerator GetMethodToUrlCoroutine(string url, int sTimeout, Action<bool, WebResponse?>? onFinished) =>
        Send(new HttpRequestMessage(HttpMethod.Get, url), sTimeout, onFinished);

    public static IEnumerator PostMethodToUrlCoroutine(string url, HttpContent form, int sTimeout, Action<bool, WebResponse?>? onFinished) =>
        Send(new HttpRequestMessage(HttpMethod.Post, url) { Content = form }, sTimeout, onFinished);

    /// <summary>The text arrives escaped, although it is called JSON: servers know that.</summary>
    public static IEnumerator PostMethodToUrlCoroutine(string url, string dataJson, int sTimeout, Action<bool, WebResponse?>? onFinished)
    {
        var content = new ByteArrayContent(Encoding.ASCII.GetBytes(Escape(dataJson)));
        content.Headers.ContentType = new("application/json");
        return PostMethodToUrlCoroutine(url, content, sTimeout, onFinished);
    }

    static IEnumerator Send(HttpRequestMessage request, int seconds, Action<bool, WebResponse?>? onFinished)
    {
        using var sent = request;
        using var patience = new CancellationTokenSource();
        double end = Clock.RealTime + seconds;
        var answer = Receive(request, patience.Token);
        try
        {
            while (!answer.IsCompleted)
            {
                LocalLine.AwaitAnswer(request.RequestUri!, answer);
                if (Clock.RealTime > end) patience.Cancel();
                if (!answer.IsCompleted) yield return null;
            }
        }
        finally
        {
            // Also for whoever is stopped and no longer waits.
            patience.Cancel();
        }
        onFinished?.Invoke(answer.Result is not null, answer.Result);
    }

    /// <summary>Null for everything that is not a good answer in time.</summary>
    static async Task<WebResponse?> Receive(HttpRequestMessage request, CancellationToken patience)
    {
        try
        {
            using var response = await client.SendAsync(request, patience);
            return response.IsSuccessStatusCode ? new(await response.Content.ReadAsByteArrayAsync(patience)) : null;
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or IOException)
        {
            return null;
        }
    }

    static string Escape(string text)
    {
        var escaped = new StringBuilder();
        foreach (byte b in Encoding.UTF8.GetBytes(text))
        {
            if (b is < 32 or > 126 || Escaped.Contains((char)b)) escaped.Append($"%{b:x2}");
            else escaped.Append((char)b);
        }
        return escaped.ToString();
    }
}
