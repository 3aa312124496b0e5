using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>Sends the game's configuration: the files that ship with the game, changed by "config.json".</summary>
internal static class ConfigEndpoints
{
    private const string MainFile = "../AdsConfig.json", SiblingFile = "sibling.json";

    public static void AddTo(GameService service)
    {
        AddMainConfigurations(service);
        AddCollectedWords(service);
        AddSiblingGame(service);
        SegmentEndpoints.AddTo(service);
    }

    /// <summary>Adds the endpoint that sends a configuration. The form field "ver" says which one: the main one, or that of a game mode.</summary>
    private static void AddMainConfigurations(GameService service)
    {
        var getMain = service.Content.CacheUntilChanged(() => CreateMainResponse(service), MainFile, ConfigFiles.ChangesFile);
        var getHalloween = HolidayEndpoints.CreateHandler(service);
        var getPostcards = PostcardEndpoints.CreateHandler(service);
        var getGardens = GardenEndpoints.CreateHandler(service);
        service.AddEndpoint("POST", "/api/glyphFair/initConfig", request => request.GetFormField("ver") switch
        {
            HolidayEndpoints.Version => getHalloween(),
            PostcardEndpoints.Version => getPostcards(),
            GardenEndpoints.Version => getGardens(request),
            _ => getMain(),
        });
    }

    private static ServiceResponse CreateMainResponse(GameService service)
    {
        var config = ConfigFiles.Read(service, MainFile);
        if (ConfigFiles.ReadChanges(service)[ConfigFiles.MainPart] is JObject changes) JsonChanges.Merge((JObject)config["data"]!, changes);
        return ServiceResponse.Json(config);
    }

    /// <summary>Adds the endpoint with the settings for collecting the words that players try.</summary>
    private static void AddCollectedWords(GameService service)
    {
        var getWords = service.Content.CacheUntilChanged(
            () => DataResponse.From(ConfigFiles.ReadChanges(service)[ConfigFiles.WordsPart]), ConfigFiles.ChangesFile);
        service.AddEndpoint("GET", "/api/glyphFair/getListWordInit", _ => getWords());
    }

    /// <summary>Adds the endpoint that sends the advertisement for another game.</summary>
    private static void AddSiblingGame(GameService service)
    {
        var getSibling = service.Content.CacheUntilChanged(() => ServiceResponse.Json(service.Content.Read<PushAppConfig>(SiblingFile)), SiblingFile);
        service.AddEndpoint("POST", PushAppConfig.Path, _ => getSibling());
    }
}
