namespace Quillet.Game.Postcards;

/// <summary>The postcard album at the end of the road. Postcards that the player hasn't reached yet are grey.</summary>
internal sealed class PostcardAlbum : Panel
{
    private const int RowCount = 3, ColumnCount = 3;
    private const float RowHeight = 104, ColumnWidth = 136, CardScale = 0.42f;

    private readonly List<(PostCard Postcard, PostcardPicture Picture)> cards = [];

    public PostcardAlbum(GoldPigConfigData config)
    {
        Name = "Album";
        Picture = "ui/card-plain";
        Size = (472, 380);
        var cardCount = Math.Min(config.PostCardCount, RowCount * ColumnCount);
        for (var i = 0; i < cardCount; i++)
        {
            var postcard = config.GetPostCard(i)!;
            cards.Add((postcard, Add(CreatePicture(postcard))));
        }
    }

    /// <summary>Colours the postcards that the player has reached.</summary>
    public void ShowProgress(int currentLevel)
    {
        foreach (var (postcard, picture) in cards)
            if (currentLevel >= postcard.StartAllLevelIndex) picture.Picture = PostcardPicture.GetPicture(postcard.Icon, isGrey: false);
    }

    private static PostcardPicture CreatePicture(PostCard postcard)
    {
        // Positions are relative to the middle of the album, where the postcard in column 1 and row 1 is. Both are counted from 0.
        var column = postcard.Index % ColumnCount;
        var row = postcard.Index / ColumnCount;
        var picture = new PostcardPicture(postcard.Icon, isGrey: true);
        picture.Position = ((column - 1) * ColumnWidth, (1 - row) * RowHeight);
        picture.Scale = Vec2.One * CardScale;
        picture.Rotation = postcard.Index % 2 == 0 ? 3 : -3;
        return picture;
    }
}
