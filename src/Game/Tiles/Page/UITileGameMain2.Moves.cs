namespace Quillet.Game.Tiles;

// How tiles come, move and go.
public sealed partial class UITileGameMain2
{
    private const float PullScale = 1.1f, PullTime = 0.2f, ReturnTime = 0.5f, AimTime = 0.2f, GlowTime = 0.6f, GatherTime = 0.4f;
    private const float WhirlTime = 1.2f;

    private readonly Particles sparks = new("Sparks")
    {
        Picture = "ui/spark", Lifetime = (0.35f, 0.7f), Speed = (160, 420), PieceSize = (24, 54), Drag = 2, Spin = (-200, 200), InWorld = true,
        Tints = ["#ffffff", "#fff0a8", "#ffd4ec"], SizesOverLifetime = [0.4f, 1, 0],
    };

    /// <summary>Makes a tile visible; where it belongs says the caller.</summary>
    public BaseBlock AddBlock(Tile tile) => Blocks[tile] = new(tile, rule.BlockSize, rule.BlockTap) { CanTap = rule.CanTap };

    /// <summary>Shows what can be taken.</summary>
    public void SetBlockMask(bool atOnce = false)
    {
        foreach (var (tile, block) in Blocks)
            if (atOnce) block.SetShade(rule.GetShade(tile));
            else block.ShadeTo(rule.GetShade(tile));
    }

    /// <summary>A tile goes up in sparks.</summary>
    public void Clear(BaseBlock block)
    {
        Blocks.Remove(block.Tile);
        sparks.WorldPosition = block.WorldPosition;
        sparks.Burst(7);
        block.Vanish();
    }

    /// <summary>Brings a tile to its place on the board, wherever it is.</summary>
    public void ReturnToBoard(BaseBlock block, float seconds = ReturnTime)
    {
        moveRoot.RemoveBlock(block);
        var (layer, place, scale) = GetHome(block.Tile);
        if (block.Parent != layer) block.SetParent(layer, keepPlace: true);
        if (block.Destination != place) block.Glide(place, scale, seconds);
    }

    /// <summary>Lifts a tile over all others of the board.</summary>
    public void RaiseBlock(BaseBlock block)
    {
        block.SetParent(board, keepPlace: true);
        block.Touchable = false;
    }

    /// <summary>The same place, as far as the whole tile is on the screen there.</summary>
    public Vec2 ClampToScreen(Vec2 place, BaseBlock block)
    {
        var most = Node.RealSize.X / 2 - rule.BlockSize.X * block.Scale.Y / 2;
        return (Math.Clamp(place.X, -most, most), place.Y);
    }

    /// <summary>A short light on a tile.</summary>
    public void Glow(BaseBlock block)
    {
        var light = block.Add(new Panel { Picture = "ui/glow", Size = block.Size * 1.9f, Color = "#ffe98a", Alpha = 0.9f });
        light.FadeTo(0, GlowTime).Then(light.Destroy);
    }

    /// <summary>All tiles fly to the middle of the board and back.</summary>
    public IEnumerator<Wait> Gather()
    {
        using var held = LockPointer();
        foreach (var block in Blocks.Values) block.Glide(Vec2.Zero, block.Scale.Y, GatherTime).Ease(Ease.CubicIn);
        yield return Wait.Seconds(GatherTime);
        foreach (var (tile, block) in Blocks)
            if (tile.Place is { } place) block.Glide(createBlock.GetPosition(place), createBlock.blockScaleInBoard, GatherTime).Ease(Ease.CubicOut);
        yield return Wait.Seconds(GatherTime);
    }

    /// <summary>Darkens all but the tiles while one of them is to be chosen.</summary>
    public void SetAimMode(bool on)
    {
        go_mask.FadeTo(on ? 0.6f : 0, AimTime);
        aimText.FadeTo(on ? 1 : 0, AimTime);
        levelText.FadeTo(on ? 0 : 1, AimTime);
        foreach (var prop in rule.Props) prop.IsAiming = on && prop.Aim is not null;
    }

    /// <summary>Draws tiles to the first of them, left and right, and clears them.</summary>
    public void PullTogether(BaseBlock[] pulled, float seconds, Action done)
    {
        if (pulled.Length == 0)
        {
            done();
            return;
        }
        foreach (var block in pulled)
        {
            block.SetParent(moveRoot.Parent, keepPlace: true);
            block.ShadeTo(0);
            block.Touchable = false;
        }
        var (aim, scale) = (pulled[0].Position, pulled[0].Scale.X * PullScale);
        var wide = rule.BlockSize.X * scale;
        var most = (Node.RealSize.X - wide) / 2;
        // At an edge they meet further inside, so that none leaves the screen.
        var middle = Math.Clamp(aim.X, pulled.Length > 2 ? wide - most : -most, most - wide);
        foreach (var (index, block) in pulled.Index()) block.Glide((middle + wide * (index == 2 ? -1 : index), aim.Y), scale, 2 * PullTime);
        this.After(seconds, () =>
        {
            Sound.instance?.Play(Sound.Tile.Tile_Brick_eliminate, 1);
            foreach (var block in pulled) Clear(block);
            done();
        });
    }

    /// <summary>Where a tile of the board belongs.</summary>
    public (Node Layer, Vec2 Place, float Scale) GetHome(Tile tile) =>
        (createBlock.GetLayer(tile.Place!), createBlock.GetPosition(tile.Place!), createBlock.blockScaleInBoard);

    /// <summary>The tiles circle around the middle of the board, and come down where they belong now.</summary>
    public IEnumerator<Wait> Whirl(IReadOnlyCollection<BaseBlock> blocks, Func<Tile, (Node Layer, Vec2 Place, float Scale)> home)
    {
        using var held = LockPointer();
        foreach (var block in blocks)
        {
            var (layer, place, scale) = home(block.Tile);
            block.SetParent(layer, keepPlace: true);
            var middle = layer.ToLocal(board.WorldPosition);
            var (start, end, size) = (block.Position - middle, place - middle, block.Scale.X);
            var narrow = Narrowing(Math.Max(start.Length, end.Length));
            block.TweenValue(0, 1, WhirlTime, share =>
            {
                block.Position = middle + Turned(Vec2.Lerp(start, end, share), MathF.Tau * share) * (1 - narrow * MathF.Sin(MathF.PI * share));
                block.Scale = Vec2.One * float.Lerp(size, scale, share);
            }).Ease(Ease.QuadInOut).Then(() =>
            {
                // The window may have another shape by now.
                var (_, there, full) = home(block.Tile);
                block.PutAt(there, full);
            });
        }
        yield return Wait.Seconds(WhirlTime);
    }

    /// <summary>The tighter the longer the way round is, so that nothing leaves the screen on it.</summary>
    private float Narrowing(float radius) => Math.Clamp(1.5f * (1 - (Node.RealSize.X / 2 - rule.BlockSize.X) / radius), 0.3f, 1);

    private static Vec2 Turned(Vec2 from, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return (from.X * cos - from.Y * sin, from.X * sin + from.Y * cos);
    }
}
