using System.Net;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>A request to the service. All values come from the client and can be forged.</summary>
public sealed record ServiceRequest(string Method, string Path, string Query = "", string Body = "")
{
    /// <summary>Precedes the secret in the authorization header.</summary>
    public const string BearerPrefix = "Bearer ";

    private IReadOnlyDictionary<string, string>? formFields, queryValues;

    /// <summary>The scheme and host under which the client reached the service.</summary>
    public string BaseAddress { get; init; } = "";

    /// <summary>The authorization header.</summary>
    public string Authorization { private get; init; } = "";

    /// <summary>Empty if the request has none.</summary>
    internal string Secret => Authorization.StartsWith(BearerPrefix, StringComparison.Ordinal) ? Authorization[BearerPrefix.Length..] : "";

    /// <summary>The computer with this secret, cached by <see cref="Players"/>.</summary>
    internal (string Secret, object Computer)? CachedIdentity { get; set; }

    public string LastSegment => Path[(Path.LastIndexOf('/') + 1)..];

    /// <summary>The path with "*" in place of the last segment.</summary>
    public string WildcardPath => Path[..^LastSegment.Length] + "*";

    /// <summary>Returns a field of the form in the body; empty if it is missing.</summary>
    public string GetFormField(string name) => (formFields ??= ParseFields(Body)).GetValueOrDefault(name, "");

    /// <summary>Returns a parameter of the query string; empty if it is missing.</summary>
    public string GetQueryValue(string name) => (queryValues ??= ParseFields(Query.TrimStart('?'))).GetValueOrDefault(name, "");

    /// <exception cref="BadRequestException">The body isn't JSON of this type.</exception>
    public T ReadBody<T>() where T : class => ParseJson<T>(Body);

    /// <exception cref="BadRequestException">The text isn't JSON of this type.</exception>
    public static T ParseJson<T>(string text) where T : class
    {
        try { return JsonConvert.DeserializeObject<T>(text) ?? throw new BadRequestException("The JSON is empty"); }
        catch (JsonException error) { throw new BadRequestException(error.Message); }
    }

    /// <summary>Returns an id of a player or a computer after checking that it can be part of a document's key.</summary>
    /// <exception cref="BadRequestException">The id is missing, too long, or has other characters than letters, digits, "-" and "_".</exception>
    public static string ValidateId(string? text) =>
        text is { Length: > 0 and <= 64 } && text.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_')
            ? text
            : throw new BadRequestException("The id is invalid");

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

/// <summary>The client sent an invalid request.</summary>
/// <param name="message">For the log only.</param>
/// <param name="responseText">The text that the client receives.</param>
public sealed class BadRequestException(string message, string responseText = "This can't be answered") : Exception(message)
{
    public string ResponseText => responseText;
}
