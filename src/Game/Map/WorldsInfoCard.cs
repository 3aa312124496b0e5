using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A row of the <see cref="WorldsPanel"/>: the world's picture, its name, and the share of its levels that the player has reached.</summary>
public sealed class WorldsInfoCard : Component
{
    private const float FillDuration = 1, FillDelay = 0.6f;

    private readonly WorldClear cleared = new() { Anchor = Left, Position = (106, -36) };
    private readonly Meter progressBar = new()
    {
        Picture = "ui/pill", Color = "#24405e22", BarPicture = "ui/pill", Size = (318, 26), Position = (11, -26),
    };
    private readonly Label progressText = new("Percent") { TextSize = Theme.Small, Color = Theme.Ink, Anchor = Right, Position = (-62, -26) };
    private readonly MapWorldData world;
    private readonly int index;

    private WorldsInfoCard(MapWorldData world, int index)
    {
        this.world = world;
        this.index = index;
    }

    public bool IsUnlocked => index <= Progress.UnlockedWorld;

    private static LevelData Progress => Data.LevelData;

    private bool IsPassed => index < Progress.UnlockedWorld;

    /// <summary>The share of the world's levels that the player has reached, from 0 to 1.</summary>
    private float ReachedShare
    {
        get
        {
            if (IsPassed) return 1;
            if (!IsUnlocked) return 0;
            var reachedLevels = CountLevelsBefore(Progress.UnlockedSubWorld) + Progress.UnlockedLevel + 1;
            return reachedLevels / (float)CountLevelsBefore(Const.NUM_SUBWORLD);
        }
    }

    public static Node Create(MapWorldData world, int index)
    {
        var card = new WorldsInfoCard(world, index);
        card.progressBar.Active = card.IsUnlocked;
        var resources = world.GetWorldResPos(index, subWorld: 0);
        var friends = AppFacade.Instance.GetFaceBookManager.GetFriendsByWorld(index);
        return new Panel(world.WorldName)
        {
            Picture = card.IsUnlocked ? "ui/panel-cream" : "ui/panel-blue", Size = (TallCard.InnerWidth, 132),
            Children = [
                card.CreateRoadToNextWorld(),
                new Panel { Picture = $"{Const.SubWordIconFolder}/icon_{resources.PictureName}", Size = (112, 112), Anchor = Left, X = 72 },
                card.cleared,
                card.CreateName(hasFriends: friends.Count > 0),
                card.progressBar,
                new Panel("Closed") { Picture = "ui/icon-lock", Size = (44, 44), Anchor = Right, X = -52, Active = !card.IsUnlocked },
                card.progressText,
                card.IsUnlocked
                    ? new FriendFaces(friends) { Anchor = Right, Pivot = (1, 0.5f), Position = (-22, 26) }
                    : new FriendFaces(friends) { Anchor = Left, Pivot = (0, 0.5f), Position = (136, -24) },
            ],
            Components = [card],
        };
    }

    protected override void OnStart()
    {
        progressBar.BarColor = world.GetMapColor();
        if (IsPassed) ShowCleared();
        if (ReachedShare >= 1) ShowProgress(1);
        else if (ReachedShare > 0)
        {
            Sound.Instance?.Play(Sound.Others.ProgressIncrease, 1);
            this.TweenValue(0, ReachedShare, FillDuration, ShowProgress).Ease(Ease.QuadOut).Delay(FillDelay);
        }
    }

    /// <summary>Returns how many levels the world has before one of its sub-worlds.</summary>
    private int CountLevelsBefore(int subWorld) => LevelPositions.ToNumber(index, subWorld, 0) - LevelPositions.ToNumber(index, 0, 0);

    /// <summary>
    /// Creates a piece of road that leads to the next world, in the row above. The road is pale if the player hasn't reached that world.
    /// </summary>
    private Panel CreateRoadToNextWorld() => new("Road")
    {
        Color = ((Color)"#e6c27c").Fade(IsPassed ? 1 : 0.5f), Size = (18, 58),
        Anchor = TopLeft, Position = (72, 5), Active = index < Data.MapData!.WorldCount - 1,
    };

    private Label CreateName(bool hasFriends) => new()
    {
        Text = world.WorldName, TextSize = Theme.Body, Color = Theme.Ink, Align = Align.Left,
        Size = (400, 40), Position = (52, GetNameY(hasFriends)),
    };

    /// <summary>Returns the vertical position of the world's name. It is higher if the progress or friends are shown below.</summary>
    private float GetNameY(bool hasFriends)
    {
        if (IsUnlocked) return 24;
        return hasFriends ? 20 : 0;
    }

    /// <summary>Marks the world as completed. The latest one gets an animation, until the player has won the first level of the next world.</summary>
    private void ShowCleared()
    {
        var isLatest = index == Progress.UnlockedWorld - 1 && Progress is { UnlockedSubWorld: 0, UnlockedLevel: 0 };
        if (isLatest) After(FillDelay + FillDuration, cleared.StartSkeletonAnimation);
        else cleared.SetWorldCleared();
    }

    private void ShowProgress(float progress)
    {
        progressBar.Value = progress;
        // Without the small addition, rounding errors could show one per cent less.
        progressText.Text = $"{(int)(progress * 100 + 0.001f)}%";
    }
}
