/*
 * Tests the game's web requests against a real listener on this machine. Most tests hand a
 * coroutine to the frame scheduler and tick the loop in Wait until Note has stored the outcome.
 * Where an answer is wanted, Serve is started first and not awaited; it collects the request in
 * heard while the loop runs. The proxy test awaits its client directly and needs no ticks.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Knockabout.Client.Link;
using Knockabout.Engine.Scenes;
using WebResponse = Knockabout.Client.Link.WebResponse;

namespace Knockabout.Client.Tests.Link;

/// <summary>A web server of one answer.</summary>
public sealed class WebRequestTests : FreshGame
{
    readonly TcpListener server = new(IPAddress.Loopback, 0);
    volatile string heard = "";
    (bool IsGood, string? Text)? outcome;

    public WebRequestTests() => server.Start();

    /// <summary>
    /// Port 0 lets the system choose a free port, which the endpoint tells once the constructor has
    /// started the server.
    /// </summary>
    string Url => $"http://{server.LocalEndpoint}/";

    public override void Dispose()
    {
        server.Dispose();
        base.Dispose();
    }

    [Theory]
    [InlineData("200 OK", true)]
    [InlineData("404 Not Found", false)]
    [InlineData("500 Internal Server Error", false)]
    public void Only_a_good_answer_counts(string status, bool isGood)
    {
        _ = Serve(status);
        FrameScheduler.Run(WebRequestManager.PostMethodToUrlCoroutine(Url, "{\"a\":\"b c\"}", 3600, Note));
        Wait();
        // An empty page still makes a response, so 200 gives (true, ""), while 404 comes without
        // one and Note stores (false, null).
        Assert.Equal((isGood, isGood ? "" : null), outcome);
        Assert.EndsWith("\r\n\r\n%7b%22a%22%3a%22b%20c%22%7d", heard);
    }

    [Fact]
    public void A_silent_server_is_given_up_in_time()
    {
        // Nobody calls Serve here, so the request stays unanswered: at 4.9 of its 5 seconds
        // nothing may be noted yet, and Wait then ticks past the limit.
        FrameScheduler.Run(WebRequestManager.GetMethodToUrlCoroutine(Url, 5, Note));
        Loop.Run(4.9);
        Assert.Null(outcome);
        Wait();
        Assert.Equal((false, null), outcome);
    }

    /// <summary>With a company's proxy in the settings nobody came into the lobby on their own machine.</summary>
    [Fact]
    public async Task The_proxy_of_the_system_is_not_asked()
    {
        var usual = HttpClient.DefaultProxy;
        HttpClient.DefaultProxy = new WebProxy("http://127.0.0.1:1");
        try
        {
            using var web = WebRequestManager.OpenWeb();
            _ = Serve("200 OK");
            Assert.True((await web.PostAsync(Url, new StringContent("%7d"), TestContext.Current.CancellationToken)).IsSuccessStatusCode);
        }
        finally
        {
            // The default proxy belongs to the whole process, so later tests would inherit the
            // dead one.
            HttpClient.DefaultProxy = usual;
        }
    }

    [Fact]
    public void An_answer_without_end_is_not_kept()
    {
        _ = Serve("200 OK", endless: true);
        FrameScheduler.Run(WebRequestManager.PostMethodToUrlCoroutine(Url, "{}", 3600, Note));
        Wait();
        Assert.Equal((false, null), outcome);
    }

    void Note(bool isGood, WebResponse? response) => outcome = (isGood, response?.Text);

    /// <summary>Reads one request, which ends with a brace, and answers with a page that is empty, or has no end.</summary>
    async Task Serve(string status, bool endless = false)
    {
        using var visitor = await server.AcceptTcpClientAsync();
        var stream = visitor.GetStream();
        var buffer = new byte[1024];
        while (!heard.EndsWith("%7d")) heard += Encoding.ASCII.GetString(buffer, 0, await stream.ReadAsync(buffer));
        // Without a Content-Length the body lasts until the connection closes, so the endless loop
        // below stops only when a write fails.
        await stream.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\n{(endless ? "" : "Content-Length: 0\r\n")}\r\n"));
        while (endless) await stream.WriteAsync(buffer);
    }

    /// <summary>The server lives by the clock on the wall, so each tick gives it a moment.</summary>
    void Wait()
    {
        while (outcome is null)
        {
            Thread.Sleep(1);
            Loop.Tick();
        }
    }
}
