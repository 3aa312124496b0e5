using System.Net;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>What somebody asks of the service. None of it is to be trusted.</summary>
public sealed record Call(string Method, string Path, string Query = "", string Body = "")
{
    /// <summary>In that header it stands before the secret.</summary>
    public const string Bearer = "Bearer ";

    private IReadOnlyDictionary<string, string>? form, query;

    /// <summary>Under which address the asker knows the service.</summary>
    public string Address { get; init; } = "";
    /// <summary>The header that shows who asks.</summary>
    public string Authorization { private get; init; } = "";
    /// <summary>Empty if the call shows none.</summary>
    internal string Secret => Authorization.StartsWith(Bearer, StringComparison.Ordinal) ? Authorization[Bearer.Length..] : "";
    /// <summary>Who showed that secret, once it was looked up.</summary>
    internal (string Secret, object Who)? Asker { get; set; }
    /// <summary>What the path ends in.</summary>
    public string Name => Path[(Path.LastIndexOf('/') + 1)..];
    /// <summary>The path with a star for that.</summary>
    public string Folder => Path[..^Name.Length] + "*";

    /// <summary>A field of the form that was sent; empty when it is missing.</summary>
    public string Field(string name) => (form ??= Read(Body)).GetValueOrDefault(name, "");

    /// <summary>A value of the address; empty when it is missing.</summary>
    public string Value(string name) => (query ??= Read(Query.TrimStart('?'))).GetValueOrDefault(name, "");

    /// <exception cref="BadCallException">It can't be read as one.</exception>
    public T Json<T>() where T : class => ReadJson<T>(Body);

    /// <exception cref="BadCallException">It can't be read as one.</exception>
    public static T ReadJson<T>(string text) where T : class
    {
        try { return JsonConvert.DeserializeObject<T>(text) ?? throw new BadCallException("It is empty"); }
        catch (JsonException error) { throw new BadCallException(error.Message); }
    }

    /// <summary>What names a player or a computer can be part of a key.</summary>
    /// <exception cref="BadCallException">It can't be one.</exception>
    public static string Id(string? text) =>
        text is { Length: > 0 and <= 64 } && text.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_')
            ? text
            : throw new BadCallException("This is no id");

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
public sealed class BadCallException(string message, string said = "This can't be answered") : Exception(message)
{
    public string Said => said;
}
