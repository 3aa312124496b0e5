namespace Quillet.Game;

/// <summary>What rewards look like, and a tick for features that count seconds. It outlives all scenes.</summary>
public sealed class RewardUtils : Component
{
    private float time;

    public static RewardUtils Instance => SceneComponents.Find<RewardUtils>()!;

    /// <summary>Called in each frame.</summary>
    public Action? UpdateAction { get; set; }
    /// <summary>Called about once a second.</summary>
    public Action? OneSecondAction { get; set; }

    /// <summary>The templates by the number that reward texts use.</summary>
    public Func<Node>[] Gift_Item { get; set; } = Prize.Templates;

    /// <summary>The pictures on the buttons that lead to other games.</summary>
    public Picture[] pushAdMaterials { get; set; } = [];

    public Node? GetRewardObj(int type) => type >= 0 && type < Gift_Item.Length ? Gift_Item[type]() : null;

    public Node? GetRewardObj(int type, int count)
    {
        var reward = GetRewardObj(type);
        reward?.Get<GiftItem>()?.SetText(Prize.FindById(type, count)?.ShortText ?? $"{count:N0}");
        return reward;
    }

    protected override void OnUpdate()
    {
        Call(UpdateAction);
        time += Stage.Clock.Delta;
        if (time < 1) return;
        time = 0;
        Call(OneSecondAction);
    }

    private static void Call(Action? actions) => EventController.Notify(actions, 0, static (action, _) => action());
}
