/*
 * Shows a slider that drives a meter and its caption, and below them sliders and a meter at or
 * near the ends of their range.
 */
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

internal static class SliderExample
{
    public static Node Create()
    {
        var percent = new Caption("65%", Small, Green);
        var meter = new Meter { Value = 0.65f, Children = [percent] };

        return new Column
        {
            Picture = "ui/card-plain", Padding = (80, 70), Spacing = 36, FitWidth = true, FitHeight = true,
            Children = [
                new Slider
                {
                    // The slider, the meter and the caption each have their own starting value, so
                    // change the three together.
                    Value = 0.65f,
                    Changed = value =>
                    {
                        meter.Value = value;
                        // "P0" multiplies by 100 and rounds to a whole percentage.
                        percent.Text = value.ToString("P0");
                    },
                },
                meter,
                new Slider { Value = 0 },
                new Slider { Value = 1 },
                new Meter { Value = 0.05f, BarPicture = "ui/fill-gold" },
            ],
        };
    }
}
