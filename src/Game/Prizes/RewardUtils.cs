namespace Quillet.Game;

/// <summary>
/// Provides the pictures of rewards, and callbacks in every frame and every second for features without a component of their own. Persists when the
/// scene changes.
/// </summary>
public sealed class RewardUtils : Component
{
    private float secondsSinceCall;

    public static RewardUtils Instance => SceneComponents.Find<RewardUtils>()!;

    /// <summary>Called in every frame.</summary>
    public Action? UpdateAction { get; set; }
    /// <summary>Called about once a second.</summary>
    public Action? OneSecondAction { get; set; }

    /// <summary>Creates the picture of a reward, by its id in reward texts.</summary>
    public Func<Node>[] PictureFactories { get; set; } = Prize.PictureFactories;

    /// <summary>The pictures on the buttons that advertise other games.</summary>
    public Picture[] AdPictures { get; set; } = [];

    public Node? GetRewardObj(int id) => id >= 0 && id < PictureFactories.Length ? PictureFactories[id]() : null;

    public Node? GetRewardObj(int id, int count)
    {
        var reward = GetRewardObj(id);
        reward?.Get<GiftItem>()?.SetText(Prize.FindById(id, count)?.ShortText ?? $"{count:N0}");
        return reward;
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
