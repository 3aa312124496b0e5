namespace Quillet.Game;

/// <summary>An activity's title, colours, icon and button text. All places that show the activity use them.</summary>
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
