/*
 * Gives each test its own content folder, and writes the settings there before the managers are
 * added.
 */
namespace Quillet.Tests;

/// <summary>Base of tests that need only the managers of the player's data, and write the game's content themselves.</summary>
public abstract class DataTest : StageTest
{
    /// <summary>
    /// Field initialisers run before the base constructor, so Options can already return this
    /// folder there.
    /// </summary>
    private readonly string content = Directory.CreateTempSubdirectory("quillet-content-").FullName;

    protected DataTest()
    {
        WriteContent("config/settings.json", """
            { "DesKey": "Vormqeli", "DesServerKey": "kq3r!#vd", "OldStoreSalt": "20161103", "OldStoreKeySalt": "01372684c5a2445c5f6e353b65" }
            """);
        AddManagers();
    }

    protected override StageOptions Options => base.Options with { ContentFolder = content };

    protected static DataManager Player => AppFacade.Instance.GetDataManager;

    protected void WriteContent(string file, string text)
    {
        var path = Path.Combine(content, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
        // Without this, a file that was read before could still come from the cache with its old
        // text.
        Stage.Bundles.ClearCache();
    }

    protected void RestartWithManagers()
    {
        // The managers have to be added again after a restart, which lets tests see what was
        // really stored.
        Restart();
        AddManagers();
    }

    public override void Dispose()
    {
        // The stage uses the folder, so it is closed first.
        base.Dispose();
        Directory.Delete(content, recursive: true);
    }

    private static void AddManagers()
    {
        CPlayerPrefs.useRijndael(true);
        AppFacade.Instance.AddManager<ResourceManager>(ManagerName.ResourceManager);
        AppFacade.Instance.AddManager<DataManager>(ManagerName.DataManager);
    }
}
