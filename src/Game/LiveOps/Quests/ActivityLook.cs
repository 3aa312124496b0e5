namespace Quillet.Game;

/// <summary>The title, colours, icon and button text of an activity. They are the same everywhere in the game.</summary>
public sealed record ActivityLook(string Title, Tone Tone, string IconName, string ButtonText)
{
    private static readonly ActivityLook Level = new("Level race", Theme.Blue, "Show_level", "Play"),
        Combo = new("Combo fever", Theme.Coral, "Show_comb", "Play"),
        Coin = new("Shop bonus", Theme.Gold, "Show_coin", "Shop");

    public Picture Picture => $"{Const.ActivitysBundleFolder}/{IconName}";

    public static ActivityLook Get(ActivityEnum kind) => kind switch
    {
        ActivityEnum.Level => Level,
        ActivityEnum.Combo => Combo,
        ActivityEnum.Coin => Coin,
        _ => throw new ArgumentOutOfRangeException(nameof(kind), kind, "This kind of activity has no look"),
    };
}
