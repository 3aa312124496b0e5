namespace Quillet.Game;

/// <summary>
/// Provides the pictures of rewards, and callbacks in every frame and every second for features without a component of their own. Persists when the
/// scene changes.
/// </summary>
public sealed class RewardUtils : Component
{
    private float time;

    public static RewardUtils Instance => SceneComponents.Find<RewardUtils>()!;

    /// <summary>Called in every frame.</summary>
    public Action? UpdateAction { get; set; }
    /// <summary>Called about once a second.</summary>
    public Action? OneSecondAction { get; set; }

    /// <summary>Creates the picture of a reward, by its id in reward texts.</summary>
    public Func<Node>[] PictureFactories { get; set; } = Prize.PictureFactories;

    /// <summary>The pictures on the buttons that advertise other games.</summary>
    public Picture[] AdPictures { get; set; } = [];

    public Node? GetRewardObj(int type) => type >= 0 && type < PictureFactories.Length ? PictureFactories[type]() : null;

    public Node? GetRewardObj(int type, int count)
    {
        var reward = GetRewardObj(type);
        reward?.Get<GiftItem>()?.SetText(Prize.FindById(type, count)?.ShortText ?? $"{count:N0}");
        return reward;
    }

    protected override void OnUpdate()
    {
        InvokeAll(UpdateAction);
        time += Stage.Clock.Delta;
        if (time < 1) return;
        time = 0;
        InvokeAll(OneSecondAction);
    }

    /// <summary>Calls all subscribers. If one throws, the error is logged and the others are still called.</summary>
    private static void InvokeAll(Action? actions) => EventController.Notify(actions, 0, static (action, _) => action());
}
