using System.Security.Cryptography;

namespace Quillet.Service.Endpoints;

/// <summary>The encrypted configuration files of all segments, which are groups of players.</summary>
internal sealed class SegmentFiles(string cipherKey)
{
    /// <summary>The path at which games download the files. The name of a file follows.</summary>
    public const string Path = "/segments/";

    private readonly Dictionary<string, ServiceResponse> responsesByName = [];
    private readonly List<(string EncryptedTag, string FileName)> segments = [];
    private (string Address, ServiceResponse Response)? cachedList;

    /// <summary>Adds the file of a segment. Its name contains a hash of the content, because games cache a downloaded file forever.</summary>
    public (string Name, string EncryptedText) Add(string tag, string configuration)
    {
        var name = $"{tag}-{DataResponse.ComputeHash(configuration)}.txt";
        var encrypted = Encrypt(configuration);
        responsesByName[name] = ServiceResponse.Text(encrypted);
        segments.Add((Encrypt(tag), name));
        return (name, encrypted);
    }

    public ServiceResponse? Find(string name) => responsesByName.GetValueOrDefault(name);

    /// <summary>Creates the response that lists all segments with the addresses of their files.</summary>
    /// <param name="baseAddress">The address at which the game reaches the service. The response is cached until a game uses another address.</param>
    public ServiceResponse CreateList(string baseAddress)
    {
        lock (segments)
        {
            if (cachedList is { } cached && cached.Address == baseAddress) return cached.Response;
            var records = segments.Select(segment => new NetBusinessLevel
            {
                userLevel = segment.EncryptedTag, initUrl = Encrypt(baseAddress + Path + segment.FileName),
            });
            var response = DataResponse.From(new NetConfigData { groupId = "A", records = [.. records] });
            cachedList = (baseAddress, response);
            return response;
        }
    }

    private string Encrypt(string text) => Cipher.Encrypt(cipherKey, text, PaddingMode.Zeros);
}
