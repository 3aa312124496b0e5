using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>A response with a status code and data. Most endpoints use it.</summary>
/// <param name="code">200 for success.</param>
public sealed record DataResponse<T>(int code, T? data);

public static class DataResponse
{
    public const int StatusOk = 200;

    public static ServiceResponse From<T>(T data) => ServiceResponse.Json(new DataResponse<T>(StatusOk, data));

    /// <summary>Creates a response with a configuration. "gid" is a hash of the content. Games use it as the key to store the configuration.</summary>
    /// <param name="abid">The group of players that gets this configuration; null if all players get it.</param>
    public static ServiceResponse FromConfiguration(JObject data, string? abid = null) =>
        ServiceResponse.Json(new { code = StatusOk, gid = ComputeHash(abid + data.ToString(Formatting.None)), abid, data });

    /// <summary>Returns the first 12 hex digits of the text's SHA-256.</summary>
    public static string ComputeHash(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..12];
}
