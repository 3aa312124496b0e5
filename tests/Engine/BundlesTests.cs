/*
 * Builds a small content tree in a temporary folder and looks up assets in it through Bundles. A
 * bundle name is a path below the root that stands for a folder, such as "ui", or for the files of
 * one name, such as "ui/close". The tests share the tree and the private Put method, and each of
 * them gets a new instance of both.
 */
namespace Quillet.Tests;

public sealed class BundlesTests : IDisposable
{
    private readonly string root = Directory.CreateTempSubdirectory("quillet-content-").FullName;
    private readonly Bundles bundles;

    public BundlesTests()
    {
        Put("content/config/Online List.json", "list");
        Put("content/ui/card.png", "card picture");
        Put("content/ui/close.png", "close picture");
        Put("content/fonts/round.json", "letters");
        Put("content/fonts/round.png", "font picture");
        // Lies beside the content folder, so only a path that leaves the root could reach it.
        Put("secret.json", "secret");
        bundles = new Bundles(Path.Combine(root, "content"));
    }

    public void Dispose() => Directory.Delete(root, recursive: true);

    /// <summary>
    /// Case is ignored in bundle names but counts in asset names. Where two files differ only in
    /// their extension, as in fonts/round, the asset name includes it to pick one.
    /// </summary>
    [Theory]
    [InlineData("config/online list", "Online List", "list")]
    [InlineData("Config/ONLINE list", "Online List", "list")]
    [InlineData("config/online list", "online list", null)]
    [InlineData("ui", "close", "close picture")]
    [InlineData("ui/close", "close", "close picture")]
    [InlineData("ui/close", "card", null)]
    [InlineData("fonts/round", "round.png", "font picture")]
    [InlineData("fonts", "round.json", "letters")]
    public void AssetsAreFoundByBundleAndName(string bundle, string asset, string? text)
    {
        var found = bundles.Load(bundle);
        Assert.NotNull(found);
        Assert.Equal(text, found.ReadText(asset));
        Assert.Equal(text is not null, found.Has(asset));
    }

    [Fact]
    public void PathsOutsideTheRootAreNotFound()
    {
        // The last name would end up inside the root again, but is refused as well.
        foreach (var name in new[] { "../secret", "ui/../../secret", "..", "", "/", Path.Combine(root, "secret"), "ui/../ui" })
            Assert.Null(bundles.Load(name));
        foreach (var asset in new[] { "../../secret", "../../secret.json", Path.Combine(root, "secret.json") })
            Assert.Null(bundles.Load("ui")!.FindPath(asset));
    }

    [Fact]
    public void LookupsAreCachedUntilRelease()
    {
        var ui = bundles.Load("ui");
        Assert.Same(ui, bundles.Load("UI"));
        Assert.Null(bundles.Load("late"));
        Put("content/late.txt", "here");
        // Misses are cached too, so the new file stays unknown until the cache is cleared.
        Assert.Null(bundles.Load("late"));
        bundles.ClearCache();
        Assert.Equal("here", bundles.Load("late")?.ReadText("late"));
        Assert.NotSame(ui, bundles.Load("ui"));
    }

    [Fact]
    public void RegisteredTemplatesAreListedWithTheFiles()
    {
        Assert.Null(bundles.Load("ui/props/7"));
        bundles.Register("UI/Props/7", "7", () => new object());
        bundles.Register("ui", "Dialog", () => "a dialog");
        // Registered templates must outlive this, since they can't be found again on disk as files
        // can.
        bundles.ClearCache();

        var prop = bundles.Load("ui/props/7")!;
        // The factory runs for each call, so callers don't share an object.
        Assert.NotSame(prop.Create("7"), prop.Create("7"));
        Assert.Null(prop.Create("8"));
        Assert.Equal("a dialog", bundles.Load("ui")!.Create("Dialog"));
        // Files are listed without their extension. The template "7" is missing because it belongs
        // to the bundle ui/props/7. Ordinal order puts capitals first.
        Assert.Equal(["Dialog", "card", "close"], bundles.Load("ui")!.AssetNames.Order(StringComparer.Ordinal));
    }

    private void Put(string path, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(root, path))!);
        File.WriteAllText(Path.Combine(root, path), text);
    }
}
