using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>The form that most answers have: a code, which is 200 for a good one, and what was asked for.</summary>
public sealed record DataResponse<T>(int code, T? data);

public static class DataResponse
{
    public const int StatusOk = 200;

    public static ServiceResponse From<T>(T data) => ServiceResponse.Json(new DataResponse<T>(StatusOk, data));

    /// <summary>A configuration that games keep under the name in "gid", which is another one for whatever is in it.</summary>
    /// <param name="abid">The group of players that gets it; none where all do.</param>
    public static ServiceResponse FromConfiguration(JObject data, string? abid = null) =>
        ServiceResponse.Json(new { code = StatusOk, gid = ComputeHash(abid + data.ToString(Formatting.None)), abid, data });

    /// <summary>Another one for each text.</summary>
    public static string ComputeHash(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..12];
}
