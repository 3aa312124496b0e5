namespace Quillet.Game;

/// <summary>Switches for developers. If this is part of a scene, it changes the player's coins and newest level when the scene opens.</summary>
public sealed class DevelopmentOnly : Component
{
    private static readonly PerStage<bool> _lettershown = new(), _isTestURL = new(static () => true), _isTestLib = new();

    /// <summary>Whether cells show their letters from the start.</summary>
    public static bool lettershown { get => _lettershown.Value; set => _lettershown.Value = value; }
    // These two aren't used.
    public static bool isTestURL { get => _isTestURL.Value; set => _isTestURL.Value = value; }
    public static bool isTestLib { get => _isTestLib.Value; set => _isTestLib.Value = value; }

    /// <summary>Whether the other values are applied.</summary>
    public bool TotalSwitch { get; init; }
    public int? ruby { get; init; }
    public int? worldValue { get; init; }
    public int? subWorldValue { get; init; }
    public int? levelValue { get; init; }
    public bool lettershow { get; init; }
    public bool TestConfigURL { get; init; }
    public bool TestWordLibURL { get; init; }

    protected override void OnCreate()
    {
        if (!TotalSwitch) return;
        if (ruby is { } coins) Data.CurrencyData.SetBalance(coins);
        if (worldValue is not null || subWorldValue is not null || levelValue is not null) TestLevel.Unlock(worldValue, subWorldValue, levelValue);
        lettershown |= lettershow;
        isTestURL |= TestConfigURL;
        isTestLib |= TestWordLibURL;
    }
}
