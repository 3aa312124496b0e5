namespace Quillet.Game;

// Numbers for tutorials, in the order in which new players see them.
public sealed partial class UserGuid
{
    public const int GuideFirstLevel = 0;
    public const int GuideShuffleAndHint = 2;
    public const int GuideRemoveAds = 3;
    public const int GuideChallengeWord = 4;
    public const int GuideBonus = 5;
    public const int GuideNewSubworld = 6;
    public const int GuideBonusBan = 7;
}
