namespace Quillet.Game.SideGames;

// Whether the player has seen the tutorials of a game that doesn't exist yet.
public sealed partial class AdditionalGameManager
{
    public bool CanGuideJam3DRules
    {
        get => IsDueForBeginner(PrefKeys.Jam3DGuideRules);
        set => SetDue(PrefKeys.Jam3DGuideRules, value);
    }

    public bool CanGuideJam3DProps
    {
        get => IsDueForBeginner(PrefKeys.Jam3DGuideProps);
        set => SetDue(PrefKeys.Jam3DGuideProps, value);
    }
}
