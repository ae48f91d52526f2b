namespace Knockabout.Client.Tools;

/// <summary>What one client has measured. Times are milliseconds since 1970, 0 until it happens.</summary>
public sealed class SendRecord
{
    public long sendTime;
    public long receiveTime;
    public DateTime receiveDateTime;
    public string data = "";
    public int findCount;
    public bool isSuccess;
    public bool isPreSuccess;
}
