namespace Quillet.Game;

/// <summary>A player's face in a ring: an animal of the house, or the picture that they brought.</summary>
public sealed class Portrait : Panel
{
    private const int Avatars = 24;
    /// <summary>The ring's picture is larger than the ring, for its shadow.</summary>
    private const float WithShadow = 1.16f, Inside = 0.87f;

    /// <param name="ring">"white", or a metal.</param>
    public Portrait(RankPlayer player, float size, string ring = "white")
    {
        (Name, Picture, Size) = ("Portrait", $"ui/disc-{ring}", Vec2.One * size * WithShadow);
        var face = Add(new Panel { Picture = $"avatar/avatar_{player.HeadIndex % Avatars}", Size = Vec2.One * size * Inside });
        if (!string.IsNullOrEmpty(player.HeadUrl)) AddComponent(new Photo(player.HeadUrl, face));
    }
}
