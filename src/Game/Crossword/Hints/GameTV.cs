using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The button that plays a video for a reward.</summary>
public sealed class GameTV : Component
{
    private const float SparksDelay = 2.5f;
    private const float TipDuration = 3;
    private const string ShakeClip = "Shake";

    private readonly Panel rewardIcon = new() { Size = (32, 32), Anchor = Left, X = 22 };
    private readonly Label rewardText = new() { TextSize = 27, X = 15, Size = (58, 34), MinTextSize = 16 };

    /// <summary>A glow behind the button after several mistakes by the player.</summary>
    private readonly Panel glow = new("Glow")
    {
        Picture = "ui/glow", Color = "#fff3b0", Size = (190, 190), Active = false,
    };

    /// <summary>Sparks that fly when the button appears.</summary>
    private readonly Particles sparks = new("Sparks")
    {
        Picture = "ui/spark", Tints = [Color.White, "#fff3b0"], Lifetime = (0.3f, 0.6f), Speed = (90, 220), Drag = 3,
        ParticleSize = (12, 26), SizesOverLifetime = [1, 0],
    };

    private readonly Label tipText = new() { TextSize = 26, Color = Theme.Ink };
    private Coroutine? tipTimer;

    private GameTV() => Tip = new Panel("WatchVideoTip")
    {
        Picture = "ui/tooltip", Anchor = Right, Active = false, Children = [tipText],
    };

    public bool isShown => Node.Active;

    /// <summary>The tip beside the button that explains the reward for watching the video.</summary>
    public Node Tip { get; }

    private static BaseRewardVideoConfig? Config => VideoPlace.Find(PlayMode.Current.VideoPlaceName)?.Config;
    private static bool IsRewardHint => Config is { RewardHint: true };
    private static int RewardCoins => AdManager.RewardCoins(Config?.RewardCoin ?? 0);

    public static GameTV Create()
    {
        var video = new GameTV();
        var button = video.CreateButton();
        var animator = new Animator().Add(ShakeClip, () => CreateShake(button));
        _ = new Node("GameTV")
        {
            Size = button.Size, Active = false, Children = [video.glow, button, video.sparks, video.Tip], Components = [video, animator],
        };
        return video;
    }

    /// <summary>Shows a tip that explains the reward for watching the video.</summary>
    public void VideoGuidShow()
    {
        if (isShown) ShowTip(IsRewardHint ? "Watch a video for a free hint!" : $"Watch a video for {RewardCoins} coins!");
        Data.ProcessData.tvWrong3Guid = true;
    }

    /// <summary>Lets sparks fly around the button when it appears.</summary>
    public void SetAppearEffect()
    {
        glow.Active = false;
        Sparkle();
    }

    /// <summary>Lets the button glow. After a short delay, sparks fly again.</summary>
    public void SetNormalEffect()
    {
        glow.Active = true;
        After(SparksDelay, Sparkle);
    }

    public void Shake() => Get<Animator>()?.Play(ShakeClip);

    /// <summary>Shows the reward for the video on the button: a hint or coins.</summary>
    protected override void OnEnable()
    {
        rewardIcon.Picture = IsRewardHint ? "ui/icon-hint" : "ui/icon-coin";
        rewardText.Text = IsRewardHint ? "+1" : $"+{RewardCoins}";
    }

    protected override void OnUpdate()
    {
        // Hide the tip as soon as the player presses anywhere, because it covers the word preview.
        if (Stage.Input.WasPointerPressed) HideTip();
    }

    protected override void OnDisable() => HideTip();

    private Button CreateButton() => new()
    {
        Name = "Button", Picture = Theme.Purple.Round, Icon = "ui/icon-clapper", IconSize = 58, Size = (92, 92),
        Click = static () => LevelMaster.Instance.TVButtonClick(),
        Children = [
            new Panel("Reward")
            {
                Picture = "ui/box-20", Color = Theme.Ink.Fade(0.92f), Size = (98, 40), Anchor = Bottom, Y = 2,
                Children = [rewardIcon, rewardText],
            },
        ],
    };

    private static Sequence CreateShake(Node button) => new Sequence(button)
        .Append(button.RotateTo(-14, 0.08f))
        .Append(button.RotateTo(14, 0.12f))
        .Append(button.RotateTo(-9, 0.12f))
        .Append(button.RotateTo(0, 0.1f));

    /// <summary>Shows a tip beside the button for a few seconds, and shakes the button.</summary>
    private void ShowTip(string text)
    {
        tipText.Text = text;
        Tip.Size = tipText.TextExtent + (78, 44);
        Tip.X = Tip.Width / 2 + 16;
        Tip.Active = true;
        Shake();
        tipTimer?.Stop();
        tipTimer = After(TipDuration, HideTip);
    }

    private void HideTip() => Tip.Active = false;

    private void Sparkle()
    {
        sparks.Burst(14);
        Node.KillTweens();
        Node.Scale = Vec2.One;
        Node.PunchScale((0.2f, 0.2f), 0.4f, 2);
    }
}
