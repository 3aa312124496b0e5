/*
 * Checks when the other game is advertised at login and in a film, and when it isn't. Each test
 * calls Begin, which writes the settings and the service's answer, restarts the game and waits
 * until that answer has been read. A temporary folder plays the installed other game: its name is
 * sent as the UrlScheme, while "missing" names no such folder.
 */
namespace Quillet.Tests;

/// <summary>The studio's other game.</summary>
public class PushAppTests : DataTest
{
    private readonly string other = Directory.CreateTempSubdirectory("quillet-other-").FullName;

    private static int Installs => ReportFile.Read().Count(static row => row.Contains("\"row\":\"InternalPush\""));

    [Theory]
    [InlineData(80, false, true)]
    [InlineData(81, false, false)]
    [InlineData(-1, false, false)]
    [InlineData(80, true, false)]
    public void IsShownToMostNewPlayers(int drawn, bool choseSave, bool shown)
    {
        Begin("missing", drawn);
        UPlayerPrefs.SetBool(PrefKeys.UseOnLinePData, choseSave);
        // WinIsDisplay stays false in each case, as Begin's answer turns on the login and level 1
        // displays but has no WinDisplay.
        Assert.Equal((shown, false), (GameData.PushAppData.LoginIsDisplay(), GameData.PushAppData.WinIsDisplay()));
    }

    [Fact]
    public void IsNeverShownAgainToWhoHasHadIt()
    {
        Begin(Path.GetFileName(other), 1);
        Assert.False(GameData.PushAppData.LoginIsDisplay());
        PlayUntil(static () => Installs == 1);
        Directory.Delete(other);
        // The folder is gone now, so only what was remembered from the first run can still prevent
        // the display and a second row.
        Begin(Path.GetFileName(other), 1);
        Assert.False(GameData.PushAppData.LoginIsDisplay());
        PlayFor(1);
        Assert.Equal(1, Installs);
    }

    [Fact]
    public void HasAFilmThatIsShownOnce()
    {
        Begin("missing", 1);
        var overlay = new SceneOverlay();
        Stage.World.Add(overlay);
        GameData.LevelData.CurrentLevel = 1;
        VideoDialog.Offer();
        Assert.IsType<VideoDialog>(overlay.Dialogs.current);
        overlay.Dialogs.CloseCurrentDialog();
        VideoDialog.Offer();
        Assert.Null(overlay.Dialogs.current);
        // This test brings no pictures along.
        Errors.Clear();
    }

    public override void Dispose()
    {
        base.Dispose();
        // One test deletes the folder itself, and deleting it twice would throw.
        if (Directory.Exists(other)) Directory.Delete(other);
    }

    /// <summary>Starts the game, and waits for what the service says of the other one.</summary>
    private void Begin(string folder, int drawn)
    {
        WriteContent("config/settings.json", """{ "SiblingPage": "https://host/other" }""");
        WriteContent("service/sibling.json", $$"""{ "UrlScheme": "{{folder}}", "LoginDisplay": 1, "Level1Display": 1, "TextureArray": [0] }""");
        RestartWithManagers();
        AppFacade.Instance.AddManager<DownLoadManager>(ManagerName.DownloadManager);
        ServiceConnection.Open();
        Stage.Web.Offline = false;
        UPlayerPrefs.SetInt(PrefKeys.PushAppRandId, drawn);
        // TextureArray is filled by the answer, so it tells that the configuration has arrived.
        PlayUntil(static () => GameData.PushAppData.AppConfig.TextureArray is not null);
    }
}
