using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>The form that most answers have: a code, which is 200 for a good one, and what was asked for.</summary>
public sealed record Reply<T>(int code, T? data);

public static class Reply
{
    public const int Good = 200;

    public static Answer Of<T>(T data) => Answer.Json(new Reply<T>(Good, data));

    /// <summary>A configuration that games keep under the name in "gid", which is another one for whatever is in it.</summary>
    /// <param name="abid">The group of players that gets it; none where all do.</param>
    public static Answer Kept(JObject data, string? abid = null) =>
        Answer.Json(new { code = Good, gid = NameOf(abid + data.ToString(Formatting.None)), abid, data });

    /// <summary>Another one for each text.</summary>
    public static string NameOf(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..12];
}
