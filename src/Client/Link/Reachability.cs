using System.Globalization;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Knockabout.Client.Stores;

namespace Knockabout.Client.Link;

/// <summary>Which kind of network the machine has.</summary>
public enum NetworkReachability
{
    None,
    MobileData,
    LocalArea,
}

public static class Reachability
{
    const int LongestLook = 3;

    /// <summary>Pretends a kind of network, to see what the game does when it changes.</summary>
    public static NetworkReachability? Pretended { get; set; }

    /// <summary>A lobby on this machine can be reached without any network.</summary>
    public static NetworkReachability Current =>
        Pretended ?? (UICommonData.LobbyServerIP is "127.0.0.1" or "localhost" ? NetworkReachability.LocalArea : OfMachine());

    /// <summary>Somebody listens there, which needn't be a lobby.</summary>
    /// <param name="door">Host and port.</param>
    public static async Task<bool> IsOpen(string door)
    {
        using var line = new TcpClient();
        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(LongestLook));
        int colon = door.LastIndexOf(':');
        try
        {
            await line.ConnectAsync(door[..colon], int.Parse(door[(colon + 1)..], CultureInfo.InvariantCulture), patience.Token);
            return true;
        }
        catch (Exception e) when (e is SocketException or OperationCanceledException)
        {
            return false;
        }
    }

    /// <summary>The same place as others in this network have to write it.</summary>
    public static string FromOutside(string place)
    {
        var own = NetworkInterface.GetAllNetworkInterfaces().Where(i => i.OperationalStatus != OperationalStatus.Down).Select(i => i.GetIPProperties())
            .OrderByDescending(i => i.GatewayAddresses.Count).SelectMany(i => i.UnicastAddresses).Select(known => known.Address)
            .FirstOrDefault(address => address.AddressFamily == AddressFamily.InterNetwork && !IPAddress.IsLoopback(address));
        return own is null ? place : place.Replace("127.0.0.1", $"{own}").Replace("localhost", $"{own}");
    }

    static NetworkReachability OfMachine() => NetworkInterface.GetAllNetworkInterfaces()
        .Where(i => i.OperationalStatus != OperationalStatus.Down && i.NetworkInterfaceType != NetworkInterfaceType.Loopback)
        .Select(i => i.NetworkInterfaceType is NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2 ? NetworkReachability.MobileData : NetworkReachability.LocalArea)
        .DefaultIfEmpty().Max();
}
