namespace Quillet.Game;

/// <summary>Shows a landscape that covers the screen. A new picture fades in over the old one.</summary>
public sealed class CrossFade
{
    /// <summary>The two layers for the pictures. A new picture always goes to the hidden one.</summary>
    private readonly LandscapePicture firstLayer = new("One") { Active = false }, secondLayer = new("Two") { Active = false };

    /// <summary>The layer that shows the current picture; null until there is one.</summary>
    private Panel? currentLayer;

    public IReadOnlyList<Node> Layers => [firstLayer, secondLayer];

    /// <summary>Fades a picture in over the current one. The first picture appears at once.</summary>
    public void Show(Picture picture, float duration)
    {
        Panel newLayer = currentLayer == firstLayer ? secondLayer : firstLayer;
        Panel oldLayer = newLayer == firstLayer ? secondLayer : firstLayer;
        newLayer.KillTweens();
        oldLayer.KillTweens();
        // The old layer may still be fading in. If it stayed transparent, the black behind both layers would shine through.
        oldLayer.Alpha = 1;
        newLayer.Picture = picture;
        newLayer.Active = true;
        newLayer.MoveToFront();
        var isFirst = currentLayer is null;
        currentLayer = newLayer;
        newLayer.Alpha = isFirst ? 1 : 0;
        if (!isFirst) newLayer.FadeTo(1, duration).Then(HideOldLayer);

        void HideOldLayer()
        {
            oldLayer.Active = false;
            oldLayer.Picture = null;
        }
    }
}
