namespace Quillet.Service.Endpoints;

/// <summary>Tells games where they can download the operator's files: asset bundles and patches.</summary>
public static class BundleEndpoints
{
    /// <summary>The server publishes the operator's folder under this path.</summary>
    public const string FilesPath = "/files/";

    internal static void AddTo(GameService service) => service.AddEndpoint("POST", "/api/glyphFair/getWordsResource",
        call => ServiceResponse.Json(new { code = 200, message = "", config = new { resourcesid = 1, url = call.BaseAddress + FilesPath } }));
}
