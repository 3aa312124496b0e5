namespace Quillet.Service.Endpoints;

/// <summary>Sends the address from which games download additional files, such as asset bundles and patches.</summary>
public static class BundleEndpoints
{
    /// <summary>The path under which the server offers asset bundles and patches for download.</summary>
    public const string FilesPath = "/files/";

    internal static void AddTo(GameService service) => service.AddEndpoint("POST", "/api/glyphFair/getWordsResource",
        request => new { code = DataResponse.StatusOk, message = "", config = new { resourcesid = 1, url = request.BaseAddress + FilesPath } });
}
