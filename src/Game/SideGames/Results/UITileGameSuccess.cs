using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>A level is won: what it has brought, which is the player's already. A touch anywhere leads back to the islands.</summary>
public sealed class UITileGameSuccess : PageBase
{
    private readonly JourneySky sky = JourneySky.Make();
    private readonly Caption title = new("", 84, Theme.Green) { Y = 560, Size = (900, 110), BestFitFrom = 40 };
    private readonly Panel rays = new("Rays") { Picture = "ui/rays", Size = (1180, 1180), Y = 210, Color = "#ffffff66", Components = [new Rotate { degreesPerSecond = 5 }] };
    private readonly Panel medal = new("Medal") { Picture = "ui/node-current", Size = (330, 330), Y = 210 };
    private readonly Caption level = new("", 130, Theme.Gold) { Size = (230, 170), BestFitFrom = 50, Y = 4 };
    private readonly Particles confetti = new("Confetti")
    {
        Picture = "ui/confetti", Size = (700, 40), Y = 300, Life = (2, 3.4f), Speed = (450, 1400), Direction = (35, 145), Gravity = (0, -1230), PieceSize = (24, 40),
        Drag = 0.9f, Spin = (-200, 200), Tumble = (0.5f, 2), Tints = [Theme.Coral, Theme.Gold, Theme.Blue, Theme.Green, Theme.Purple], Colors = [Color.White, Color.White, Color.White, Color.Clear],
    };
    private readonly Rewards rewards = new();
    private readonly Caption describe = new("", Theme.Heading, Theme.Purple) { Name = "Describe", Size = (600, 140), Wrap = true, Even = true };
    private readonly Caption claimText = new("", 60, Theme.Blue) { Anchor = Bottom, Y = 300, Size = (900, 80) };
    private readonly Button claim = new() { Name = "Claim", Anchor = Fill, Sound = "" };

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    protected override Node View()
    {
        medal.Add(level);
        claim.Click = OnClickClaimButton;
        return new Node("Success")
        {
            Anchor = Fill,
            Children = [
                sky, new CloudBank(220), rays,
                confetti, medal, title,
                new Housed(new Column { Spacing = 24, FitHeight = true, FitWidth = true, Children = [describe, rewards] }) { Y = -260 },
                claimText, claim,
            ],
        };
    }

    protected override void OnBeginOpen(bool pIsBack)
    {
        var prizes = (pageParam as TileGameRewardParam)?.Prizes ?? [];
        sky.Altitude = UIMapSection.AltitudeOf(Hub.PlayingLevel);
        (title.Text, level.Text) = ($"Level {Hub.PlayingLevel} done!", $"{Hub.PlayingLevel}");
        claimText.Text = prizes.Count > 0 ? "tap to claim" : "tap to continue";
        (describe.Text, describe.Active, rewards.Active) = ("Well played!", prizes.Count == 0, prizes.Count > 0);
        rewards.Show([.. prizes.Select(static prize => (Reward)prize)]);
    }

    protected override void OnOpened(bool pIsBack)
    {
        Sound.instance?.Play(Sound.Tile.Tile_Level_Succeed, 1);
        AppFacade.Instance.GetAdManager.ShowTileBanner();
        medal.PunchScale((0.18f, 0.18f), 0.6f, 2);
        confetti.Burst(80);
        claimText.FadeTo(0.45f, 0.8f).Ease(Ease.SineInOut).Loop(mirror: true);
    }

    protected override void OnBeginClose() => AppFacade.Instance.GetAdManager.HideBanner();

    private void OnClickClaimButton()
    {
        if (!isOpened) return;
        KeelLog.Log.Info("UITileGameSuccess OnClickClaimButton");
        Sound.instance?.Play(Sound.Tile.Tile_Click, 1);
        Hub.OpenGameStartPage(new(OpenReason.LevelPass));
    }

    public override void CloseButton() => OnClickClaimButton();
}
