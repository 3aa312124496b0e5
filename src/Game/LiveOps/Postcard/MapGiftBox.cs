namespace Quillet.Game.Postcards;

/// <summary>The gift box beside a level on the postcard event's map.</summary>
internal sealed class MapGiftBox : Panel
{
    /// <summary>The horizontal distance between the box and the level. It is small, so that all boxes fit into a narrow window.</summary>
    private const float Gap = 2;

    public MapGiftBox(GoldPigGift gift, float levelSize)
    {
        Name = "GiftBox";
        Picture = "ui/icon-gift";
        Active = false;
        Size = Vec2.One * (gift.IsLarge ? 112 : 84);
        var distance = (levelSize + Width) / 2 + Gap;
        Position = (gift.leftSide > 0 ? -distance : distance, 8);
    }

    /// <summary>Lets the box pop up.</summary>
    public void Appear()
    {
        Active = true;
        Scale = Vec2.Zero;
        this.ScaleTo(1, GoldPigMapLevel.PopDuration).Ease(Ease.BackOut);
        Sound.Instance?.Play(Sound.Others.Butterfly_Map_Fall, 1);
    }

    /// <summary>Shows how the box opens, then hides it.</summary>
    public IEnumerator<Wait> Open()
    {
        Sound.Instance?.Play(Sound.Others.Butterfly_Map_Gift, 1);
        yield return Wait.For(this.PunchScale((0.4f, 0.4f), 0.6f, 4));
        Active = false;
    }
}
