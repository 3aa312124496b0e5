/*
 * Tests ResourceUpdater against a local service that answers from the dictionary of published
 * files. The constructor starts the game, registers the endpoints and publishes version 2. Tests
 * then publish newer content or cause a failure, run Update, and compare the installed files or
 * the requested names with what they expect. Since a bundle's content is its name and version,
 * such as "one 2", reading a file tells which version is installed.
 */
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Download of asset bundles that the service has published.</summary>
public class BundleUpdateTests : GameTest
{
    private const string Folder = "/files/Android/local/";

    private readonly Dictionary<string, string> published = [];
    private readonly List<string> requested = [];

    public BundleUpdateTests()
    {
        StartGame();
        GoOnline();
        // Only these names have an endpoint. The handler looks up the content when a request comes
        // in, so a later Publish takes effect without registering again.
        foreach (var name in new[] { "AssetbundleInfo", "local", "local.manifest", "one", "two", "three", "four", "worlds/five" })
            LocalService.AddEndpoint("GET", Folder + name, _ =>
            {
                // Update clears the list under the same lock, so a request handled on another
                // thread can't disturb it.
                lock (requested) requested.Add(name);
                return published.TryGetValue(name, out var text) ? ServiceResponse.Text(text) : ServiceResponse.NotFound;
            });
        Publish(2, "one", "two", "three", "four", "worlds/five");
    }

    private static string GetInstalledPath(string name) => UPlayerPrefs.DownloadFolder + name;

    /// <summary>Publishes a new version of some bundles. The content of each is its name and version.</summary>
    private void Publish(int version, params string[] names)
    {
        foreach (var name in names) published[name] = $"{name} {version}";
        published["local"] = $"local {version}";
        published["local.manifest"] = $"manifest {version}";
        // Leaves only bundles for the metadata. Names that a test puts into the dictionary itself
        // also pass.
        var bundles = published.Where(static file => !file.Key.StartsWith("local") && file.Key != "AssetbundleInfo");
        // The content serves as its own hash, so after Publish(3, "two") only the hash of "two"
        // differs.
        published["AssetbundleInfo"] = JsonConvert.SerializeObject(new
        {
            version, metaData = bundles.ToDictionary(static file => file.Key, static file => new { hashCode = file.Value }),
        });
    }

    /// <summary>Runs an update, and returns how often its callback was called.</summary>
    private int Update()
    {
        var called = 0;
        lock (requested) requested.Clear();
        ResourceUpdater.CheckUpdate(() => called++);
        PlayUntil(() => called > 0);
        // Leaves time for a wrong second call, which would otherwise go uncounted.
        PlayFor(0.2f);
        return called;
    }

    private void AssertAllInstalled()
    {
        Assert.All(published, static file => Assert.Equal(file.Value, File.ReadAllText(GetInstalledPath(file.Key))));
        // The folder for unfinished downloads must be gone after a successful update.
        Assert.False(Directory.Exists(GetInstalledPath("Buffer")));
    }

    [Fact]
    public void OnlyChangedBundlesAreDownloaded()
    {
        Assert.Equal(1, Update());
        AssertAllInstalled();
        Assert.True(ResourceUpdater.HasUpdated);
        Assert.Equal(1, Update());
        // With an unchanged version, the update ends after reading the version file.
        Assert.Equal(["AssetbundleInfo"], requested);
        Publish(3, "two");
        Update();
        // Ordinal sorting makes the order of the downloads irrelevant. The version file is
        // expected twice, the unchanged bundles not at all.
        Assert.Equal(["AssetbundleInfo", "AssetbundleInfo", "local", "local.manifest", "two"], requested.Order(StringComparer.Ordinal));
        AssertAllInstalled();
        var assets = AppFacade.Instance.GetResourceManager;
        Assert.Equal("two 3", assets.LoadUpdatedAsset<string>("Two", "two"));
        Assert.NotNull(assets.LoadUpdatedAsset<Picture>("ui", "card"));
    }

    [Fact]
    public void OnlineBundleIsCachedPerVersion()
    {
        // Version 7 is already on disk. Version 8 is not, and has no endpoint, so its load must
        // fail instead of returning the old content.
        SafeFile.Write(GetInstalledPath("online/7/worlds/six"), "six 7");
        var results = new List<string>();
        foreach (var version in new[] { 7, 8 })
            AppFacade.Instance.GetResourceManager.LoadOnlineAsset<string>("Worlds/six", "six", version, results.Add, _ => results.Add("none"));
        PlayUntil(() => results.Count == 2);
        Assert.Equal(["six 7", "none"], results);
    }

    [Fact]
    public void FailedUpdateKeepsTheOldBundlesAndTheNextOneSucceeds()
    {
        Update();
        Publish(3, "one", "two", "three", "four", "worlds/five");
        LocalService.Faults[Folder + "two"] = Fault.Status(500);
        Assert.Equal(1, Update());
        // Only "two" failed, yet "one" must stay old too: a partly downloaded version is not
        // installed.
        Assert.Equal("one 2", File.ReadAllText(GetInstalledPath("one")));
        LocalService.Faults.Clear();
        Update();
        AssertAllInstalled();
    }

    /// <summary>Some bundles were already installed when the game was killed, but not the file with the version.</summary>
    [Fact]
    public void UpdateCompletesAfterTheGameWasKilledWhileInstalling()
    {
        Update();
        Publish(3, "one", "two", "three", "four", "worlds/five");
        SafeFile.Write(GetInstalledPath("one"), "one 3");
        // Truncated downloads must not be mistaken for complete ones.
        SafeFile.Write(GetInstalledPath("Buffer/two"), "half of a f");
        SafeFile.Write(GetInstalledPath("Buffer/AssetbundleInfo"), "half of a f");
        Assert.Equal(1, Update());
        AssertAllInstalled();
    }

    [Theory]
    [InlineData("../store.db")]
    [InlineData("/etc/passwd")]
    [InlineData("worlds/../../x")]
    public void BundleNameOutsideTheFolderCancelsTheUpdate(string name)
    {
        Update();
        published[name] = "harm";
        Publish(3, "one");
        Assert.Equal(1, Update());
        // The bad name must be noticed before any download, even that of the valid "one".
        Assert.Equal(["AssetbundleInfo"], requested);
        Assert.Equal("one 2", File.ReadAllText(GetInstalledPath("one")));
    }

    [Fact]
    public void EveryCallerIsNotifiedWhenTheUpdateFails()
    {
        // A response that isn't JSON must still lead to the callback.
        published["AssetbundleInfo"] = "<html>";
        Assert.Equal(1, Update());
        LocalService.Faults[""] = Fault.ConnectionReset;
        // Records both the number and the order of the calls.
        var called = "";
        ResourceUpdater.CheckUpdate(() => called += "a");
        ResourceUpdater.CheckUpdate(() => called += "b");
        PlayUntil(() => called.Length > 1);
        Assert.Equal("ab", called);
        Errors.Clear();
    }
}
