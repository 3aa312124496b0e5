namespace Quillet.Game.SideGames;

// Whether the player has seen the tutorials of a game that doesn't exist yet.
public sealed partial class AdditionalGameManager
{
    public bool CanGuideJam3DRules
    {
        get => IsPendingForBeginners(PrefKeys.Jam3DGuideRules);
        set => SetPending(PrefKeys.Jam3DGuideRules, value);
    }

    public bool CanGuideJam3DProps
    {
        get => IsPendingForBeginners(PrefKeys.Jam3DGuideProps);
        set => SetPending(PrefKeys.Jam3DGuideProps, value);
    }
}
