/*
 * Adds a temporary ribbon to the given node, then leaves its animation and removal to one
 * sequence.
 */
namespace Quillet.Game;

/// <summary>A ribbon that crosses the board, says one thing and goes.</summary>
public static class Splash
{
    private const float Come = 0.35f, Go = 0.25f;

    public static void Show(Node over, string text, float seconds)
    {
        var ribbon = over.Add(new Ribbon(text, Theme.Coral) { Name = "Splash", Scale = (0.2f, 0.2f), Alpha = 0, Y = 60 });
        // Insert times count from the start, so seconds includes the entrance: with 2, fading
        // begins at 2 and Destroy runs at 2.25.
        new Sequence(ribbon)
            .Insert(0, ribbon.FadeTo(1, 0.15f))
            .Insert(0, ribbon.ScaleTo(1, Come).Ease(Ease.BackOut))
            .Insert(seconds, ribbon.FadeTo(0, Go))
            .Insert(seconds, ribbon.ScaleTo(1.25f, Go).Ease(Ease.QuadIn))
            .Append(ribbon.Destroy);
    }
}
