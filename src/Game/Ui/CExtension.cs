namespace Quillet.Game;

/// <summary>Small services for texts.</summary>
public static class CExtension
{
    /// <summary>For nodes of which it isn't known whether they are texts.</summary>
    public static void SetText(this Node? go, string text)
    {
        if (go.OrNull() is Label label) label.Text = text;
    }

    /// <summary>Minutes and seconds, without the hours.</summary>
    public static void SetTimeText(this Label textComponent, string prefix, int seconds)
    {
        var time = TimeSpan.FromSeconds(seconds);
        textComponent.Text = $"{prefix}{time.Minutes:D2}:{time.Seconds:D2}";
    }

    /// <summary>Makes a wrapped text as narrow as it can be without another line, so that its lines are alike.</summary>
    public static void ShrinkWidthToText(this Label label, float widest)
    {
        label.Width = widest;
        var height = label.TextExtent.Y;
        var (low, high) = (0f, label.TextExtent.X);
        while (high - low > 4)
        {
            label.Width = (low + high) / 2;
            var fits = label.TextExtent.Y <= height && label.TextExtent.X <= label.Width + 1;
            if (fits) high = label.Width;
            else low = label.Width;
        }
        label.Width = high;
    }
}
