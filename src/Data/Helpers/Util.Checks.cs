/*
 * Tests typed text against patterns anchored at both ends, so one wrong character inside refuses
 * the whole. The pattern tests share Is, which turns away null and empty before the regex runs,
 * and the address tests let IPAddress do the parsing.
 */
using System.Net;
using System.Net.Sockets;
using System.Text.RegularExpressions;

namespace Knockabout.Data.Helpers;

/// <summary>What a typed text may be. An empty one is nothing.</summary>
public static partial class Util
{
    public static bool IsChineseCh(string? input) => Is(input, "^[\u4e00-\u9fa5]+$");

    public static bool IsEnglisCh(string? input) => Is(input, "^[A-Za-z]+$");

    public static bool IsNumAndEnCh(string? input) => Is(input, "^[A-Za-z0-9]+$");

    /// <summary>
    /// Takes "-3.50", but not "+5", ".5" or "5.", as digits must stand on both sides of a point.
    /// </summary>
    public static bool IsNumber(string? input) => Is(input, @"^-?\d+(\.\d+)?$");

    public static bool IsNotNagtive(string? input) => Is(input, @"^\d+$");

    /// <summary>
    /// One digit must not be zero: "007" passes, "000" doesn't.
    /// </summary>
    public static bool IsUint(string? input) => Is(input, "^[0-9]*[1-9][0-9]*$");

    /// <summary>A landline with its area code.</summary>
    public static bool IsPhone(string? input) => Is(input, @"^(\(0\d{2}\)|0\d{2})[- ]?\d{8}$|^(\(0\d{3}\)|0\d{3})[- ]?\d{7}$");

    public static bool IsMobilePhone(string? input) => Is(input, @"^13\d{9}$");

    public static bool IsEmail(string? input) => Is(input, @"^[\w.-]+@([\w-]+\.)+[a-zA-Z]{2,}$");

    public static bool IsURL(string? input) => Is(input, @"^[a-zA-Z]+://\w+(-\w+)*(\.\w+(-\w+)*)*(\?\S*)?$");

    /// <summary>
    /// The pattern insists on four parts, because the parser alone would also take "1"; the parser
    /// then refuses 256.
    /// </summary>
    public static bool IsIPv4(string? input) => Is(input, @"^\d+(\.\d+){3}$") && IPAddress.TryParse(input, out _);

    public static bool IsIPV6(string? input) => IPAddress.TryParse(input, out var address) && address.AddressFamily == AddressFamily.InterNetworkV6;

    static bool Is(string? input, string pattern) => !string.IsNullOrEmpty(input) && Regex.IsMatch(input, pattern);
}
