namespace Quillet.Game;

/// <summary>Small lights that fade in and out at different times.</summary>
/// <param name="spots">The lights, each with three numbers: x, y and size.</param>
public sealed class Glitter(float[][] spots, Picture picture, float scale) : Node("Glitter")
{
    protected override void Draw(Painter painter, Vec2 size)
    {
        var time = Stage.Scenes.AnimationTime;
        var proportions = picture.Size / picture.Size.X;
        for (var i = 0; i < spots.Length; i++)
        {
            var brightness = MathF.Sin(time * (0.8f + i % 7 * 0.13f) + i * 2.4f);
            if (brightness <= 0) continue;
            var (x, y, spotSize) = (spots[i][0], spots[i][1], spots[i][2]);
            var drawnSize = proportions * (spotSize * scale);
            var position = Landscape.FromPicture(x, y) - drawnSize / 2;
            painter.DrawPicture(picture, new(position, drawnSize), Color.White.Fade(brightness * brightness * 0.9f));
        }
    }
}
