using Quillet.Game.Tiles;

namespace Quillet.Desktop;

/// <summary>Shows the tray of the tiles game, which marks equal tiles with plates, and its smaller form for large boards.</summary>
internal static class TrayExample
{
    public static Node Create()
    {
        var tray = CreateTray(180);
        var smallTray = CreateTray(-180);
        var recall = new Node("Recall") { Y = -12 };
        recall.Add(new BaseBlock(new(5), (140, 148), static _ => { }) { Scale = (BaseBlock.recallScale, BaseBlock.recallScale) });
        SmallTray.Shrink(smallTray, recall);
        return new Node { Scale = (0.62f, 0.62f), Children = [tray, recall, smallTray] };
    }

    private static MoveRoot CreateTray(float y)
    {
        var tray = new MoveRoot { Y = y };
        var blocks = new[] { 3, 3, 8, 12, 12, 12 }.Select(static card => new BaseBlock(new(card), (140, 148), static _ => { })).ToArray();
        foreach (var block in blocks) tray.AddImmediately(block);
        tray.Add(new ColorBG(blocks[..2], 0)).Index = 1;
        tray.Add(new ColorBG(blocks[3..], 2)).Index = 1;
        return tray;
    }
}
