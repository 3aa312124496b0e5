using Newtonsoft.Json;

namespace Quillet.Game;

// At each start, and after hours away, the service tells the newest version of each table and of each set of boards. What was downloaded
// before is kept by its version and needs no request; what can't be read or played isn't kept, and is asked for again the next time.
public sealed partial class ConfigManager
{
    /// <summary>Each version of the game has its own.</summary>
    private static string Kept(string file) => Path.Combine(Stage.DataFolder, TileConst.configPath, PlatformUtil.GetVersionName(), file);

    private IEnumerator<Wait> TryToLoadOnlineConfig()
    {
        yield return Wait.Until(static () => AppSDK.IsInitialized);
        var url = $"{Const.TileConfigUrl}{TileConst.versionFileName}?version={Stage.Clock.UtcNow.DayOfYear}";
        KeelLog.Log.Info("TileConfigManager hotfix request url : " + url);
        var asked = Stage.Web.Send(new Request(url));
        yield return Wait.For(asked);
        var kept = Kept(TileConst.versionFileName);
        var sent = asked.Succeeded ? Read(asked.Text) : null;
        if ((sent ?? Read(File.Exists(kept) ? File.ReadAllText(kept) : "")) is not { } versions) yield break;
        // Changes of another week go with the old ones.
        tables = new();
        tables.BlockLevels.SetWaitsForBoth(both: Names(TileHotFixDataEnum.BlockJourneyLevel) && Names(TileHotFixDataEnum.BlockLevel));
        // Levels of the blocks name shapes.
        foreach (var (type, version) in versions.OrderBy(static table => table.Key != (int)TileHotFixDataEnum.BlockPool))
            LoadOnlineConfig((TileHotFixDataEnum)type, version);
        ForgetAllBut(versions);
        if (sent is not null) _ = SafeFile.WriteAsync(kept, asked.Text);

        bool Names(TileHotFixDataEnum type) => versions.GetValueOrDefault((int)type) != 0;
    }

    private void LoadOnlineConfig(TileHotFixDataEnum type, long version)
    {
        if (version == 0 || tables.FindConfigData(type) is not { } data) return;
        var kept = Kept($"{(int)type}_{version}.txt");
        if (File.Exists(kept))
        {
            KeelLog.Log.Info("Tile load exists hotfix file : " + kept);
            if (!data.OnLoadSuccess(File.ReadAllText(kept))) File.Delete(kept);
            return;
        }
        Stage.Web.Send(new Request($"{Const.TileConfigUrl}{TileConst.hotfixFileNames[type]}?version={version}"), answer =>
        {
            if (!answer.Succeeded) data.OnLoadError(answer.Error!);
            else if (data.OnLoadSuccess(answer.Text)) _ = SafeFile.WriteAsync(kept, answer.Text);
        });
    }

    /// <summary>Boards change by the week, and would pile up.</summary>
    private static void ForgetAllBut(Dictionary<int, long> versions)
    {
        var folder = Path.GetDirectoryName(Kept(TileConst.versionFileName))!;
        if (!Directory.Exists(folder)) return;
        foreach (var file in Directory.EnumerateFiles(folder, "*_*.txt"))
        {
            var name = Path.GetFileName(file);
            if (name != TileConst.versionFileName && !versions.Any(table => name == $"{table.Key}_{table.Value}.txt")) File.Delete(file);
        }
    }

    /// <summary>None when the list is none.</summary>
    private static Dictionary<int, long>? Read(string text)
    {
        try { return JsonConvert.DeserializeObject<Dictionary<int, long>>(text); }
        catch (JsonException error)
        {
            Log.Warn($"The list of versions of the puzzle games' tables can't be read: {error.Message}");
            return null;
        }
    }
}
