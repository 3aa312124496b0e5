using Newtonsoft.Json;

namespace Quillet.Game;

// This part updates the tables and boards of the puzzle games from the service, at each start and after long breaks. Downloads are cached by version.
// Files that can't be used aren't cached, so they are requested again the next time.
public sealed partial class ConfigManager
{
    /// <summary>Returns the path of a cached file. Each version of the game has its own cache folder.</summary>
    private static string GetCachePath(string file) => Path.Combine(Stage.DataFolder, TileConst.configPath, PlatformUtil.GetVersionName(), file);

    private IEnumerator<Wait> UpdateTables()
    {
        yield return Wait.Until(static () => AppSDK.IsInitialized);
        var url = $"{Const.TileConfigUrl}{TileConst.versionFileName}?version={Stage.Clock.UtcNow.DayOfYear}";
        KeelLog.Log.Info("Requesting the versions of the puzzle games' tables: " + url);
        var request = Stage.Web.Send(new Request(url));
        yield return Wait.For(request);
        var cachePath = GetCachePath(TileConst.versionFileName);
        var receivedVersions = request.Succeeded ? ParseVersions(request.Text) : null;
        var versions = receivedVersions ?? ReadCachedVersions(cachePath);
        if (versions is null) yield break;
        DeleteOtherVersions(versions);
        if (receivedVersions is not null) _ = SafeFile.WriteAsync(cachePath, request.Text);
        yield return Wait.For(LoadOnlineTables(versions));
    }

    private IEnumerator<Wait> LoadOnlineTables(Dictionary<int, long> versions)
    {
        // Starts with the tables that ship with the game, so that nothing remains of earlier updates.
        tables = new();
        tables.BlockLevels.SetAppliesTogether(value: HasUpdate(TileHotFixDataEnum.BlockJourneyLevel) && HasUpdate(TileHotFixDataEnum.BlockLevel));
        var shapesRequest = Load(TileHotFixDataEnum.BlockPool);
        foreach (var type in versions.Keys.Select(static key => (TileHotFixDataEnum)key))
            if (type is not (TileHotFixDataEnum.BlockPool or TileHotFixDataEnum.BlockJourneyLevel)) Load(type);
        // The levels of the blocks game refer to the table of block shapes. They can only be read when that table has arrived.
        if (shapesRequest is not null) yield return Wait.For(shapesRequest);
        Load(TileHotFixDataEnum.BlockJourneyLevel);

        long GetVersion(TileHotFixDataEnum type) => versions.GetValueOrDefault((int)type);
        bool HasUpdate(TileHotFixDataEnum type) => GetVersion(type) != 0;
        Request? Load(TileHotFixDataEnum type) => LoadOnlineTable(type, GetVersion(type));
    }

    /// <summary>Loads a table from the cache, or else requests it.</summary>
    /// <returns>The request; null if there is none.</returns>
    private Request? LoadOnlineTable(TileHotFixDataEnum type, long version)
    {
        if (version == 0 || tables.FindConfigData(type) is not { } data) return null;
        var cachePath = GetCachePath($"{(int)type}_{version}.txt");
        if (File.Exists(cachePath))
        {
            KeelLog.Log.Info("Loading a cached table of the puzzle games: " + cachePath);
            if (!data.OnLoadSuccess(File.ReadAllText(cachePath))) File.Delete(cachePath);
            return null;
        }
        return Stage.Web.Send(new Request($"{Const.TileConfigUrl}{TileConst.hotfixFileNames[type]}?version={version}"), response =>
        {
            if (!response.Succeeded) data.OnLoadError(response.Error!);
            else if (data.OnLoadSuccess(response.Text)) _ = SafeFile.WriteAsync(cachePath, response.Text);
        });
    }

    /// <summary>Deletes cached tables of other versions. The boards change every week, so old files would pile up.</summary>
    private static void DeleteOtherVersions(Dictionary<int, long> versions)
    {
        var folder = Path.GetDirectoryName(GetCachePath(TileConst.versionFileName))!;
        if (!Directory.Exists(folder)) return;
        foreach (var file in Directory.EnumerateFiles(folder, "*_*.txt"))
        {
            var name = Path.GetFileName(file);
            if (name != TileConst.versionFileName && !versions.Any(table => name == $"{table.Key}_{table.Value}.txt")) File.Delete(file);
        }
    }

    private static Dictionary<int, long>? ReadCachedVersions(string path) => File.Exists(path) ? ParseVersions(File.ReadAllText(path)) : null;

    /// <summary>Reads the version number of each table from JSON. Returns null if the text is invalid.</summary>
    private static Dictionary<int, long>? ParseVersions(string text)
    {
        try { return JsonConvert.DeserializeObject<Dictionary<int, long>>(text); }
        catch (JsonException error)
        {
            Log.Warn($"The list of versions of the puzzle games' tables can't be read: {error.Message}");
            return null;
        }
    }
}
