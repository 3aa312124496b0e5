namespace Quillet.Game;

/// <summary>Extension methods of <see cref="Label"/>.</summary>
public static class LabelExtensions
{
    /// <summary>Shows the minutes and seconds of a time below one hour, such as "04:30".</summary>
    public static void SetTimeText(this Label label, string prefix, int seconds)
    {
        var time = TimeSpan.FromSeconds(seconds);
        label.Text = $"{prefix}{time.Minutes:D2}:{time.Seconds:D2}";
    }

    /// <summary>Makes the lines of a wrapped text about equally long. The label becomes as narrow as possible without needing another line.</summary>
    public static void ShrinkWidthToText(this Label label, float maxWidth)
    {
        const float Tolerance = 4;
        label.Width = maxWidth;
        var height = label.TextExtent.Y;
        var low = 0f;
        var high = label.TextExtent.X;
        while (high - low > Tolerance)
        {
            label.Width = (low + high) / 2;
            var fits = label.TextExtent.Y <= height && label.TextExtent.X <= label.Width + 1;
            if (fits) high = label.Width;
            else low = label.Width;
        }
        label.Width = high;
    }
}
