/*
 * Tests how texts, assets and pictures are found, first in the content folder and the registered
 * bundles, then among downloaded files. WriteContent puts files in place before the manager or
 * loader that reads them is used. Pictures from the web are loaded through a callback, and a file
 * with the name from the address replaces the download. The tests of the cache compare object
 * identity, since the same file loaded twice gives equal but separate pictures.
 */
using System.Net;

namespace Quillet.Tests;

/// <summary>Texts, assets and downloaded pictures.</summary>
public class ResourcesTests : DataTest
{
    private static ResourceManager Resources => AppFacade.Instance.GetResourceManager;

    [Fact]
    public void TextsAreLoadedFromBothTables()
    {
        // The repeated key BYE keeps its first value without an error. The key 12 occurs in both
        // tables, where the second table wins and the clash is logged.
        WriteContent("config/EN_Google Sheets.json", """
            { "dataList": [ { "Key": "BYE", "Value": "Good\\nbye" }, { "Key": "BYE", "Value": "second" }, { "Key": "LIVES", "Value": "{0} lives" }, { "Key": "12", "Value": "A" } ] }
            """);
        WriteContent("config/tile/LocalizationConfig_Sheet1.json", """{ "dataList": [ { "Id": 12, "English": "B" } ] }""");
        AppFacade.Instance.AddManager<LanguageManager>(ManagerName.LanguageManager);
        Assert.Equal("Already has the same key : 12", Assert.Single(Errors));
        Errors.Clear();

        // The JSON holds a backslash and an n, which become a line break in the value. A key that
        // isn't found is returned as it is, with its backslash.
        Assert.Equal("Good\nbye", LanguageManager.Get("BYE"));
        Assert.Equal("B", LanguageManager.Get(12));
        Assert.Equal("B", LanguageManager.Get("12"));
        Assert.Equal(@"no\nkey", LanguageManager.Get(@"no\nkey"));

        Label withoutValue = new(), withValue = new();
        Stage.World.Add(withoutValue).Add<LocalizeText>().languageKey = "LIVES";
        var text = Stage.World.Add(withValue).Add<LocalizeText>();
        text.languageKey = "LIVES";
        text.Value = 3;
        // The key and value are set after the component is added, so the labels have their texts
        // only once a frame has run. Without a value the placeholder stays visible.
        PlayFrame();
        Assert.Equal("{0} lives", withoutValue.Text);
        Assert.Equal("3 lives", withValue.Text);
    }

    [Fact]
    public void AssetsAreFoundByTypeAndName()
    {
        WriteContent("config/Names.json", """{ "dataList": [ { "Id": 1 } ] }""");
        Stage.Bundles.Register("ui/pages", "Shop", () => new Node("shop"));
        // The case of the path doesn't matter, but that of the asset name does: Names is found and
        // names is not. The requested type decides whether the file is parsed or returned as text.
        Assert.Equal(1, Resources.LoadLocalAsset<LocalizationConfig>("Config/NAMES", "Names")!.dataList[0].Id);
        Assert.StartsWith("{", Resources.LoadLocalAsset<string>("config/names", "Names"));
        Assert.Null(Resources.LoadLocalAsset<string>("config/names", "names"));
        Assert.Null(Resources.LoadLocalAsset<string>("config/missing", "missing"));
        // A registered node is built anew for each load, so changing one copy doesn't affect
        // another.
        Assert.NotSame(Resources.LoadLocalAsset<Node>("ui/pages", "Shop"), Resources.LoadLocalAsset<Node>("ui/pages", "Shop"));

        WriteContent("icons/icon_1_1.png", "");
        // A picture is found both by its full path and by its folder together with its name. The
        // file can be empty because only the name is compared.
        Assert.Equal("icons/icon_1_1", Resources.LoadLocalAsset<Picture>("icons/icon_1_1", "icon_1_1")!.Name);
        Assert.Equal("icons/icon_1_1", Resources.LoadLocalAsset<Picture>("icons", "icon_1_1")!.Name);
    }

    [Fact]
    public void DownloadedPictureIsShownOffline()
    {
        const string url = "https://host/img/beach.png";
        Stage.Web.IsOffline = true;
        List<Picture> shown = [];
        Resources.LoadTexture(url, (_, picture) => shown.Add(picture));
        // While offline and without a file, the callback isn't called at all, not even with null.
        PlayFrame();
        Assert.Empty(shown);

        SafeFile.Write(UPlayerPrefs.DownloadFolder + "beach.png", File.ReadAllBytes(Path.Combine(Bundles.FindRoot(), "ui/dot.png")));
        Resources.LoadTexture(url, (_, picture) => shown.Add(picture));
        Resources.LoadTexture(url, (_, picture) => shown.Add(picture));
        // No frame is played before this check, so a picture that is already on disk has to be
        // delivered during the call itself.
        Assert.Equal(2, shown.Count);
        Assert.Same(shown[0], shown[1]);

        // Releasing empties the cache, so the next load reads the file again and gives a new
        // object.
        Resources.Release();
        Resources.LoadTexture(url, (_, picture) => shown.Add(picture));
        Assert.NotSame(shown[0], shown[2]);
    }

    [Fact]
    public void FirstBackgroundsAreRequestedUntilDownloaded()
    {
        Player.ListBackgroundData = new()
        {
            Backgrounds =
            [
                new() { Name = "1_1", Url = "https://host/a" }, new() { Name = "2_1_b", Url = "https://host/b" },
                new() { Name = "2_1", Url = "https://host/c" }, new() { Name = "1_2", Url = "content:1_2" },
            ],
        };
        // The paths are collected in the order of the requests, so a request too many changes the
        // text and is noticed. The server answers with 404, which leaves both pictures missing.
        var requestedPaths = "";
        Stage.Web.IsOffline = false;
        Stage.Web.Serve("host", (request, _) =>
        {
            requestedPaths += request.RequestUri!.AbsolutePath;
            return Task.FromResult(new HttpResponseMessage(HttpStatusCode.NotFound));
        });
        Resources.DownloadOfflineBackgrounds();
        // Of 2_1_b and 2_1 only the first is requested, and 1_2 causes no request.
        PlayUntil(() => requestedPaths == "/a/b");
        SafeFile.Write(UPlayerPrefs.DownloadFolder + "a", File.ReadAllBytes(Path.Combine(Bundles.FindRoot(), "ui/dot.png")));
        // The file for /a now exists, so the second call asks for /b alone.
        Resources.DownloadOfflineBackgrounds();
        PlayUntil(() => requestedPaths == "/a/b/b");
    }

    [Theory]
    [InlineData(SceneNames.Map, false)]
    [InlineData(SceneNames.Play, true)]
    public void PicturesAreCachedForAMinuteOnTheMap(string scene, bool isStillCached)
    {
        const string url = "https://host/img/beach.png";
        SafeFile.Write(UPlayerPrefs.DownloadFolder + "beach.png", File.ReadAllBytes(Path.Combine(Bundles.FindRoot(), "ui/dot.png")));
        Stage.Scenes.Register(scene, () => new Node());
        Stage.Scenes.Load(scene);
        PlayFrame();
        List<Picture> shown = [];
        // The four loads happen after 0, 58, 61 and 119 seconds. On the map the third gives a new
        // picture, so the use after 58 seconds hasn't extended the minute.
        for (var minute = 0; minute < 2; minute++)
        {
            Resources.LoadTexture(url, (_, picture) => shown.Add(picture));
            PlayFor(58);
            Resources.LoadTexture(url, (_, picture) => shown.Add(picture));
            PlayFor(3);
        }
        Assert.Same(shown[0], shown[1]);
        Assert.Equal(isStillCached, shown[2] == shown[0]);
    }
}
