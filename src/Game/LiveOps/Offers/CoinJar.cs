namespace Quillet.Game;

/// <summary>A jar of coins on a sunny ground: <c>new CoinJar { Share = 0.4f }</c>. More of them can fall in.</summary>
public sealed class CoinJar : Panel
{
    private const int Rows = 11;
    private const float Coin = 55, Apart = 39, Up = 20, Floor = -126, Middle = 4;
    private const float FallTime = 0.5f, Open = 0.16f;

    /// <summary>Where coins lie, from the bottom up: as many in a row as the glass is wide there.</summary>
    private static readonly Vec2[] Places = [.. Enumerable.Range(0, Rows).SelectMany(static row =>
    {
        var count = row switch { 0 => 4, 9 => 4, 10 => 3, _ => 5 + row % 2 * (row < 8 ? 1 : -1) };
        return Enumerable.Range(0, count).Select(place => new Vec2(
            (place - (count - 1) / 2f) * Apart + (row * 5 + place * 3) % 7 - 3,
            Floor + row * Up + (row * 3 + place * 5) % 8));
    })];

    private readonly Node coins = new("Coins") { Y = Middle };
    private readonly Panel lid = Part("lid");

    public CoinJar()
    {
        (Picture, Size) = ("jar/plate", (TallCard.InnerWidth, 410));
        Add(Part("back"));
        Add(coins);
        Add(Part("front"));
        Add(lid);
    }

    /// <summary>How full it is, 0 to 1.</summary>
    public float FillLevel
    {
        get;
        set
        {
            field = value;
            coins.DestroyChildrenNow();
            for (var i = 0; i < CountOf(value); i++) Lay(i);
        }
    }

    /// <summary>Lets coins fall in until it is that full, but some in any case as long as there is room.</summary>
    /// <param name="pieces">How many fall at least; those that are too many sink into the heap.</param>
    public void FillTo(float share, int pieces)
    {
        var (first, last) = (CountOf(FillLevel), CountOf(share));
        lid.KillTweens();
        var clip = new Sequence(lid).Insert(0, lid.MoveTo((46, Middle + 62), Open).Ease(Ease.QuadOut)).Insert(0, lid.RotateTo(-16, Open).Ease(Ease.QuadOut));
        pieces = Math.Max(pieces, last - first);
        var at = Open;
        for (var i = 0; i < pieces; i++)
        {
            var place = last - pieces + i;
            clip.Insert(at, () => Drop(place, sinks: place < first));
            at += 0.06f + 0.01f * i;
        }
        at += FallTime;
        clip.Insert(at, lid.MoveTo((0, Middle), Open * 2).Ease(Ease.BounceOut)).Insert(at, lid.RotateTo(0, Open).Ease(Ease.QuadIn));
    }

    /// <summary>A little of a large jar can be seen too.</summary>
    private static int CountOf(float share) => share <= 0 ? 0 : (int)MathF.Ceiling(MathF.Pow(Math.Min(share, 1), 0.75f) * Places.Length);

    private static Panel Part(string name) => new() { Picture = $"jar/{name}", Size = (300, 340), Y = Middle };

    /// <summary>Those above lie behind those below.</summary>
    private Panel Lay(int place)
    {
        var coin = new Panel { Picture = "jar/coin", Size = (Coin, Coin), Position = Places[place], Rotation = place * 47 % 60 - 30 };
        coin.SetParent(coins, keepPlace: false, 0);
        return coin;
    }

    private void Drop(int place, bool sinks)
    {
        var coin = Lay(Math.Max(place, 0));
        var aim = coin.Position;
        coin.Position = (aim.X * 0.4f, 260);
        coin.MoveXTo(aim.X, FallTime).Ease(Ease.QuadIn);
        var fall = coin.MoveYTo(aim.Y, FallTime).Ease(Ease.BounceOut);
        if (sinks) fall.Then(coin.Destroy);
        coin.After(FallTime * 0.4f, static () => Sound.instance?.Play(Sound.Others.GetCoin, 1));
    }
}
