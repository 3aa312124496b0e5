namespace Quillet.Game.Postcards;

/// <summary>The picture of a postcard, in its original size.</summary>
internal class PostcardPicture : Panel
{
    /// <param name="icon">The name of the picture, see <see cref="PostCard.Icon"/>.</param>
    public PostcardPicture(string icon, bool isGrey = false)
    {
        Name = "PostCard";
        Picture = GetPicture(icon, isGrey);
        MatchPictureSize();
    }

    public static Picture GetPicture(string icon, bool isGrey) => $"icons/{icon}{(isGrey ? "_b" : "")}";
}

/// <summary>A postcard on the road of the event's map. It is grey and has a padlock until the player reaches it.</summary>
internal sealed class LockablePostcard : PostcardPicture
{
    private const float ColorDuration = 1, UnlockDuration = 0.3f;

    private readonly PostcardPicture colouredPicture;
    private readonly Panel padlock = new("Lock")
    {
        Picture = "ui/node-ring", Size = (92, 92), Position = (-4, 4),
        Children = [new Panel { Picture = "ui/icon-lock", Size = (50, 50), Y = 4 }],
    };

    public LockablePostcard(string icon) : base(icon, isGrey: true)
    {
        colouredPicture = Add(new PostcardPicture(icon) { Name = "Coloured" });
        Add(padlock);
    }

    public void Show(bool isLocked)
    {
        colouredPicture.FadeTo(isLocked ? 0 : 1, 0);
        padlock.FadeTo(isLocked ? 1 : 0, 0);
    }

    public void Unlock()
    {
        colouredPicture.FadeTo(1, ColorDuration);
        padlock.FadeTo(0, UnlockDuration);
        this.PunchScale((0.15f, 0.15f), 0.7f, 3);
    }
}
