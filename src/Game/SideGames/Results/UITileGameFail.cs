using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>A lost level was given up. From here the way leads back to the islands.</summary>
public sealed class UITileGameFail : PageBase
{
    private readonly JourneySky sky = JourneySky.Make();
    private readonly UITileHeartGame hearts = new();
    private bool leaves;

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    protected override Node View() => new Node("Fail")
    {
        Anchor = Fill,
        Children = [
            sky, new Rain { Position = (0, 250) },
            new Panel { Picture = "bgeffect/cloud-3", Color = "#eef2ff", Size = (640, 320), Y = 420 },
            new Plane { Position = (0, 130), Scale = (1.5f, 1.5f), Heading = 24 },
            new CloudBank(480),
            new Caption("Next time!", 100, Theme.Blue) { Y = 700 },
            new Housed(hearts) { Y = -170 },
            new Housed(new Button(Theme.Green, "Continue") { Name = "Claim", Width = 400, Click = CloseButton }) { Y = -400 },
        ],
    };

    public override void CloseButton()
    {
        KeelLog.Log.Info("UITileGameFail OnClickClaimButton");
        if (!leaves) Run(GotoGameStart());
        leaves = true;
    }

    protected override void OnBeginOpen(bool pIsBack) => sky.Altitude = UIMapSection.AltitudeOf(Hub.PlayingLevel);
    protected override void OnOpened(bool pIsBack) => Sound.instance?.Play(Sound.Tile.Tile_Level_Failed, 1);

    private static IEnumerator<Wait> GotoGameStart()
    {
        yield return Wait.For(Hub.ShowDueAd());
        Hub.OpenGameStartPage(new(OpenReason.LevelFail));
    }

    /// <summary>Thin and soft: it passes.</summary>
    private sealed class Rain : Particles
    {
        public Rain() => (Picture, Size, Rate, Life, Speed, Direction, PieceSize, Colors) =
            ("ui/pill", (460, 20), 26, 1.1f, (520, 640), 262, (6, 9), [Color.Clear, "#ffffffc0", Color.Clear]);
    }
}
