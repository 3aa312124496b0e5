/*
 * Celebrates a won level and returns to the map on a tap. OnBeginOpen fills the page from the
 * hub's level and the prizes in the parameter, and may start a guide. OnOpened then starts the
 * sound, the banner ad and the animations, and OnBeginClose hides the banner again. Both the
 * button and CloseButton leave through ReturnToMap.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>The page after a won level. It shows the rewards, which the player has already received.</summary>
public sealed class UITileGameSuccess : PageBase
{
    private readonly JourneySky sky = JourneySky.CreateForCurrentGame();
    private readonly Caption title = new("", 104, Theme.Green) { Y = 640, Size = (980, 130), MinTextSize = 40 };
    private readonly Node island = new("Land") { Y = 130, Scale = (1.7f, 1.7f) };
    private readonly Panel rays = new("Rays")
    {
        Picture = "ui/rays", Size = (1180, 1180), Y = 210, Color = "#ffffff66",
        Components = [new Rotate { degreesPerSecond = 5 }],
    };
    private readonly Panel medal = new("Medal") { Picture = "ui/node-current", Size = (280, 280), Y = 170 };
    private readonly Caption levelText = new("", 116, Theme.Gold) { Size = (200, 150), MinTextSize = 50, Y = 4 };
    private readonly Confetti confetti = new()
    {
        Size = (700, 40), Y = 300, Lifetime = (2, 3.4f), Speed = (450, 1400), Direction = (35, 145), Gravity = (0, -1230),
        ParticleSize = (24, 40), ColorsOverLifetime = [Color.White, Color.White, Color.White, Color.Clear],
    };
    private readonly RewardGrid rewards = new();

    /// <summary>Some words of praise. They are only shown if the level has no rewards.</summary>
    private readonly Caption praise = new("", Theme.Heading, Theme.Purple)
    {
        Name = "Describe", Size = (600, 140), Wrap = true, BalanceLines = true,
    };

    private readonly Caption tapHint = new("", 72, Theme.Blue) { Anchor = Bottom, Y = 300, Size = (900, 80) };

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    protected override Node CreateView()
    {
        medal.Add(levelText);
        // Praise and rewards share one place in the layout, since ShowPrizes activates exactly one
        // of them.
        var result = new Column { Spacing = 24, FitHeight = true, FitWidth = true, Children = [praise, rewards] };
        // The last child is a button that fills the page and lies above the rest, so a tap
        // anywhere counts as "Claim".
        return new Node("Success")
        {
            Anchor = Fill,
            Children = [
                sky,
                new CloudBank(220),
                rays,
                island,
                medal,
                confetti,
                title,
                new ScaledWidgets(result) { Y = -370 },
                tapHint,
                new Button { Name = "Claim", Anchor = Fill, Click = ReturnToMap },
            ],
        };
    }

    protected override void OnBeginOpen(bool isReturning)
    {
        var prizes = (pageParam as TileGameRewardParam)?.Prizes ?? [];
        ShowLevel(Hub.PlayingLevel);
        ShowPrizes(prizes);
        // The guide points at the reward grid, which is inactive without prizes. In that case the
        // hub's flag stays set, and the guide can still appear after a later level.
        if (prizes.Count > 0) TryShowGuide();
    }

    private void ShowLevel(int level)
    {
        // Removes the island of an earlier opening first, or the new one would be added on top of
        // it.
        island.DestroyChildrenNow();
        // Islands are requested from number 1 on, so level 0 gets island 1, while the title and
        // the medal show the number unchanged.
        island.Add(new Island(Math.Max(level, 1)));
        sky.Altitude = UIMapSection.GetAltitude(level);
        title.Text = $"Level {level} done!";
        levelText.Text = $"{level}";
    }

    private void ShowPrizes(IReadOnlyList<Prize> prizes)
    {
        var hasPrizes = prizes.Count > 0;
        tapHint.Text = hasPrizes ? "Tap to collect" : "Tap to continue";
        praise.Text = "Well played!";
        praise.Active = !hasPrizes;
        rewards.Active = hasPrizes;
        rewards.Show([.. prizes.Select(static prize => (Reward)prize)]);
    }

    protected override void OnOpened(bool isReturning)
    {
        Sound.Instance?.Play(Sound.Tile.Tile_Level_Succeed, 1);
        AppFacade.Instance.GetAdManager.ShowTileBanner();
        medal.PunchScale((0.18f, 0.18f), 0.6f, 2);
        confetti.Burst(80);
        // With mirroring, the hint grows to 1.08 times its size and shrinks back the same way,
        // instead of jumping back at each repeat.
        tapHint.ScaleTo(1.08f, 0.8f).Ease(Ease.SineInOut).Loop(mirror: true);
    }

    /// <summary>
    /// Counterpart of ShowTileBanner in OnOpened: without it, the banner would stay visible after
    /// the page has gone.
    /// </summary>
    protected override void OnBeginClose() => AppFacade.Instance.GetAdManager.HideBanner();

    /// <summary>Explains the rewards when the player sees this page for the first time.</summary>
    private void TryShowGuide()
    {
        if (!Hub.CanGuideLevelPass) return;
        // Cleared before the guide is built, so the next won level doesn't show it again unless
        // other code sets the flag.
        Hub.CanGuideLevelPass = false;
        var guide = Node.Add(new UITileGameGuide());
        guide.AddGuideStep(new("*Each level* that you win brings *a reward*!")
        {
            Target = rewards, MaskShape = "ui/box-40", IsNeedBackgroundAction = true,
        });
        guide.StartGuide();
    }

    private void ReturnToMap()
    {
        // The button covers the whole page, so a hasty tap during the opening would skip the
        // rewards. Until the page has opened, taps do nothing.
        if (!isOpened) return;
        KeelLog.Log.Info("UITileGameSuccess OnClickClaimButton");
        Sound.Instance?.Play(Sound.Tile.Tile_Click, 1);
        Hub.OpenGameStartPage(new(OpenReason.LevelPass));
    }

    /// <summary>
    /// Takes the same path as a tap, so the map also opens with the reason LevelPass here.
    /// </summary>
    public override void CloseButton() => ReturnToMap();
}
