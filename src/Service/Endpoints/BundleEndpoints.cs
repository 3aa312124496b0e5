namespace Quillet.Service.Endpoints;

/// <summary>Where the files lie that an operator puts before all games: sets of bundles, and patches.</summary>
public static class BundleEndpoints
{
    /// <summary>Below it the server hands out the operator's folder as it is.</summary>
    public const string FilesPath = "/files/";

    internal static void AddTo(GameService service) => service.Add("POST", "/api/glyphFair/getWordsResource",
        call => ServiceResponse.Json(new { code = 200, message = "", config = new { resourcesid = 1, url = call.BaseAddress + FilesPath } }));
}
