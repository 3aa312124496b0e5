namespace Quillet.Game.SideGames;

/// <summary>The icon of a reward.</summary>
public sealed class UIRewardItem : Component
{
    public Picture? GetSprite() => Get<Panel>()?.Picture;
}
