using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Sets of bundles that the service publishes, and that the game fetches.</summary>
public class BundleUpdateTests : GameTest
{
    private const string Folder = "/files/Android/local/";

    private readonly Dictionary<string, string> published = [];
    private readonly List<string> asked = [];

    public BundleUpdateTests()
    {
        StartGame();
        GoOnline();
        foreach (var name in new[] { "AssetbundleInfo", "local", "local.manifest", "one", "two", "three", "four", "worlds/five" })
            ServiceConnection.LocalService!.Add("GET", Folder + name, _ =>
            {
                lock (asked) asked.Add(name);
                return published.TryGetValue(name, out var text) ? ServiceResponse.Text(text) : ServiceResponse.NotFound;
            });
        Publish(2, "one", "two", "three", "four", "worlds/five");
    }

    private static string Installed(string name) => UPlayerPrefs.savepath + name;

    /// <summary>Each bundle holds its own name and version.</summary>
    private void Publish(int version, params string[] names)
    {
        foreach (var name in names) published[name] = $"{name} {version}";
        (published["local"], published["local.manifest"]) = ($"local {version}", $"manifest {version}");
        var bundles = published.Where(static one => !one.Key.StartsWith("local") && one.Key != "AssetbundleInfo");
        published["AssetbundleInfo"] = JsonConvert.SerializeObject(new
        {
            version, metaData = bundles.ToDictionary(static one => one.Key, static one => new { hashCode = one.Value }),
        });
    }

    /// <summary>How often the one who asked was called.</summary>
    private int Update()
    {
        var called = 0;
        lock (asked) asked.Clear();
        ResourceUpdater.CheckUpdate(() => called++);
        PlayUntil(() => called > 0);
        PlayFor(0.2f);
        return called;
    }

    private void AllIsThere()
    {
        Assert.All(published, static one => Assert.Equal(one.Value, File.ReadAllText(Installed(one.Key))));
        Assert.False(Directory.Exists(Installed("Buffer")));
    }

    [Fact]
    public void OnlyWhatHasChangedIsFetched()
    {
        Assert.Equal(1, Update());
        AllIsThere();
        Assert.True(ResourceUpdater.updated);
        Assert.Equal(1, Update());
        Assert.Equal(["AssetbundleInfo"], asked);
        Publish(3, "two");
        Update();
        Assert.Equal(["AssetbundleInfo", "AssetbundleInfo", "local", "local.manifest", "two"], asked.Order(StringComparer.Ordinal));
        AllIsThere();
        var assets = AppFacade.Instance.GetResourceManager;
        Assert.Equal("two 3", assets.LoadHotUPAsset<string>("Two", "two"));
        Assert.NotNull(assets.LoadHotUPAsset<Picture>("ui", "card"));
    }

    [Fact]
    public void ABundleOnTheWebIsFetchedOncePerVersion()
    {
        SafeFile.Write(Installed("online/7/worlds/six"), "six 7");
        var told = new List<string>();
        foreach (var version in new[] { 7, 8 })
            AppFacade.Instance.GetResourceManager.LoadOnlineAsset<string>("Worlds/six", "six", version, told.Add, _ => told.Add("none"));
        PlayUntil(() => told.Count == 2);
        Assert.Equal(["six 7", "none"], told);
    }

    [Fact]
    public void AFailedUpdateLeavesWhatWorksAndTheNextOnePutsAllRight()
    {
        Update();
        Publish(3, "one", "two", "three", "four", "worlds/five");
        ServiceConnection.LocalService!.Faults[Folder + "two"] = Fault.Status(500);
        Assert.Equal(1, Update());
        Assert.Equal("one 2", File.ReadAllText(Installed("one")));
        ServiceConnection.LocalService.Faults.Clear();
        Update();
        AllIsThere();
    }

    /// <summary>Some have moved, and the version hasn't.</summary>
    [Fact]
    public void AGameThatWasKilledWhileItCopiedGoesOn()
    {
        Update();
        Publish(3, "one", "two", "three", "four", "worlds/five");
        SafeFile.Write(Installed("one"), "one 3");
        SafeFile.Write(Installed("Buffer/two"), "half of a f");
        SafeFile.Write(Installed("Buffer/AssetbundleInfo"), "half of a f");
        Assert.Equal(1, Update());
        AllIsThere();
    }

    [Theory]
    [InlineData("../store.db")]
    [InlineData("/etc/passwd")]
    [InlineData("worlds/../../x")]
    public void ANameThatLeadsOutEndsTheUpdateBeforeAnythingHappens(string name)
    {
        Update();
        published[name] = "harm";
        Publish(3, "one");
        Assert.Equal(1, Update());
        Assert.Equal(["AssetbundleInfo"], asked);
        Assert.Equal("one 2", File.ReadAllText(Installed("one")));
    }

    [Fact]
    public void WithoutAnAnswerItEndsTooAndTwoWhoAskAreBothTold()
    {
        published["AssetbundleInfo"] = "<html>";
        Assert.Equal(1, Update());
        ServiceConnection.LocalService!.Faults[""] = Fault.ConnectionReset;
        var called = "";
        ResourceUpdater.CheckUpdate(() => called += "a");
        ResourceUpdater.CheckUpdate(() => called += "b");
        PlayUntil(() => called.Length > 1);
        Assert.Equal("ab", called);
        Errors.Clear();
    }
}
