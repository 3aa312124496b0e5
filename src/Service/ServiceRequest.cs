using System.Net;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>A request to the service. Don't trust its values: a modified client can send anything.</summary>
public sealed record ServiceRequest(string Method, string Path, string Query = "", string Body = "")
{
    /// <summary>The text before the secret in the authorization header.</summary>
    public const string BearerPrefix = "Bearer ";

    private IReadOnlyDictionary<string, string>? formFields, queryValues;

    /// <summary>The scheme and host that the client used to reach the service, such as "https://example.com".</summary>
    public string BaseAddress { get; init; } = "";

    /// <summary>The value of the HTTP authorization header.</summary>
    public string Authorization { private get; init; } = "";

    /// <summary>The secret that identifies the player's computer. Empty if the request has none.</summary>
    internal string Secret => Authorization.StartsWith(BearerPrefix, StringComparison.Ordinal) ? Authorization[BearerPrefix.Length..] : "";

    /// <summary>The secret and the computer that it belongs to. <see cref="Players"/> caches them here.</summary>
    internal (string Secret, RegisteredComputer Computer)? CachedIdentity { get; set; }

    public string LastSegment => Path[(Path.LastIndexOf('/') + 1)..];

    /// <summary>The path with its last segment replaced by "*".</summary>
    public string WildcardPath => Path[..^LastSegment.Length] + "*";

    /// <summary>Returns the value of a form field in the request's body; empty if the field is missing.</summary>
    public string GetFormField(string name)
    {
        formFields ??= ParseFields(Body);
        return formFields.GetValueOrDefault(name, "");
    }

    /// <summary>Returns the value of a parameter in the query string; empty if the parameter is missing.</summary>
    public string GetQueryValue(string name)
    {
        queryValues ??= ParseFields(Query.TrimStart('?'));
        return queryValues.GetValueOrDefault(name, "");
    }

    /// <exception cref="BadRequestException">The body isn't JSON of this type.</exception>
    public T ReadBody<T>() where T : class => ParseJson<T>(Body);

    /// <exception cref="BadRequestException">The text isn't JSON of this type.</exception>
    public static T ParseJson<T>(string text) where T : class
    {
        try { return JsonConvert.DeserializeObject<T>(text) ?? throw new BadRequestException("The JSON is empty"); }
        catch (JsonException error) { throw new BadRequestException(error.Message); }
    }

    /// <summary>Returns the id if it is valid. Only valid ids may become part of a document's key.</summary>
    /// <exception cref="BadRequestException">The id is missing, too long, or has other characters than letters, digits, "-" and "_".</exception>
    public static string ValidateId(string? text)
    {
        if (text is not { Length: > 0 and <= 64 } || !text.All(IsValidInId)) throw new BadRequestException("The id is invalid");
        return text;
    }

    private static bool IsValidInId(char letter) => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_';

    private static Dictionary<string, string> ParseFields(string text)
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
