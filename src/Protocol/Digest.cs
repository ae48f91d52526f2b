using System.Security.Cryptography;
using System.Text;

namespace Knockabout.Protocol;

/// <summary>Shows that somebody knows a text, without giving it away.</summary>
public static class Digest
{
    public static string Of(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>The answer to a question that only those can give who know the secret.</summary>
    public static string Of(string question, string secret) => Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(secret), Encoding.UTF8.GetBytes(question)));
}
