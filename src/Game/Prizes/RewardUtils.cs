namespace Quillet.Game;

/// <summary>
/// Creates the pictures of rewards. Also calls handlers in every frame and every second, for code that has no component of its own. This component
/// stays when the scene changes.
/// </summary>
public sealed class RewardUtils : Component
{
    /// <summary>The time in seconds since the last call of <see cref="OneSecondAction"/>.</summary>
    private float secondsSinceCall;

    public static RewardUtils Instance => SceneComponents.Find<RewardUtils>()!;

    /// <summary>Handlers that are called in every frame.</summary>
    public Action? UpdateAction { get; set; }

    /// <summary>Handlers that are called about once a second.</summary>
    public Action? OneSecondAction { get; set; }

    /// <summary>Functions that create the picture of each reward. The index is the reward's id.</summary>
    public Func<Node>[] PictureFactories { get; set; } = Prize.PictureFactories;

    /// <summary>Creates the picture of a reward. Returns null if there is no reward with this id.</summary>
    public Node? GetRewardObj(int id) => PictureFactories.ElementAtOrDefault(id)?.Invoke();

    /// <summary>Creates the picture of a reward with its amount beside it. Returns null if there is no reward with this id.</summary>
    public Node? GetRewardObj(int id, int count)
    {
        var picture = GetRewardObj(id);
        var amountText = Prize.FindById(id, count)?.ShortText ?? $"{count:N0}";
        picture?.Get<GiftItem>()?.SetText(amountText);
        return picture;
    }

    protected override void OnUpdate()
    {
        InvokeAll(UpdateAction);
        secondsSinceCall += Stage.Clock.Delta;
        if (secondsSinceCall < 1) return;
        secondsSinceCall = 0;
        InvokeAll(OneSecondAction);
    }

    /// <summary>Calls all subscribers. If one throws, the error is logged and the others are still called.</summary>
    private static void InvokeAll(Action? actions) => EventController.Notify(actions, 0, static (action, _) => action());
}
