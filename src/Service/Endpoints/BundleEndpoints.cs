namespace Quillet.Service.Endpoints;

/// <summary>Sends the address from which games download the operator's files: asset bundles and patches.</summary>
public static class BundleEndpoints
{
    /// <summary>The server publishes the operator's folder under this path.</summary>
    public const string FilesPath = "/files/";

    internal static void AddTo(GameService service) => service.AddEndpoint("POST", "/api/glyphFair/getWordsResource",
        request => new { code = 200, message = "", config = new { resourcesid = 1, url = request.BaseAddress + FilesPath } });
}
