namespace Quillet.Game;

// A value about videos for bonus words. No feature sets or reads it yet.
public sealed partial class PlayerData
{
    public bool ShowExtraWordVideo { get; set; }
}
