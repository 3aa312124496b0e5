using System.Net;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>What somebody asks of the service. None of it is to be trusted.</summary>
public sealed record ServiceRequest(string Method, string Path, string Query = "", string Body = "")
{
    /// <summary>In that header it stands before the secret.</summary>
    public const string BearerPrefix = "Bearer ";

    private IReadOnlyDictionary<string, string>? form, query;

    /// <summary>Under which address the asker knows the service.</summary>
    public string BaseAddress { get; init; } = "";
    /// <summary>The header that shows who asks.</summary>
    public string Authorization { private get; init; } = "";
    /// <summary>Empty if the call shows none.</summary>
    internal string Secret => Authorization.StartsWith(BearerPrefix, StringComparison.Ordinal) ? Authorization[BearerPrefix.Length..] : "";
    /// <summary>Who showed that secret, once it was looked up.</summary>
    internal (string Secret, object Who)? CachedIdentity { get; set; }
    /// <summary>What the path ends in.</summary>
    public string LastSegment => Path[(Path.LastIndexOf('/') + 1)..];
    /// <summary>The path with a star for that.</summary>
    public string WildcardPath => Path[..^LastSegment.Length] + "*";

    /// <summary>A field of the form that was sent; empty when it is missing.</summary>
    public string GetFormField(string name) => (form ??= Read(Body)).GetValueOrDefault(name, "");

    /// <summary>A value of the address; empty when it is missing.</summary>
    public string GetQueryValue(string name) => (query ??= Read(Query.TrimStart('?'))).GetValueOrDefault(name, "");

    /// <exception cref="BadRequestException">It can't be read as one.</exception>
    public T ReadBody<T>() where T : class => ReadJson<T>(Body);

    /// <exception cref="BadRequestException">It can't be read as one.</exception>
    public static T ReadJson<T>(string text) where T : class
    {
        try { return JsonConvert.DeserializeObject<T>(text) ?? throw new BadRequestException("It is empty"); }
        catch (JsonException error) { throw new BadRequestException(error.Message); }
    }

    /// <summary>What names a player or a computer can be part of a key.</summary>
    /// <exception cref="BadRequestException">It can't be one.</exception>
    public static string ValidateId(string? text) =>
        text is { Length: > 0 and <= 64 } && text.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_')
            ? text
            : throw new BadRequestException("This is no id");

    private static Dictionary<string, string> Read(string text)
    {
        var fields = new Dictionary<string, string>();
        foreach (var pair in text.Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = pair.Split('=', 2);
            fields[WebUtility.UrlDecode(parts[0])] = parts.Length > 1 ? WebUtility.UrlDecode(parts[1]) : "";
        }
        return fields;
    }
}

/// <summary>What is asked can't be answered, through the asker's own fault.</summary>
/// <param name="said">What the asker hears of it.</param>
public sealed class BadRequestException(string message, string said = "This can't be answered") : Exception(message)
{
    public string ResponseText => said;
}
