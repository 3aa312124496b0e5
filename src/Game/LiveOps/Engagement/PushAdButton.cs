namespace Quillet.Game;

/// <summary>The picture of the other game. A touch shows its address, which stands in the settings.</summary>
public sealed class PushAdButton : Button
{
    public PushAdButton(bool shown)
    {
        (Name, Size, Active) = ("PushAd", (120, 120), shown);
        if (!shown) return;
        Picture = $"promotion/icon{Data.PushAppData.AdMaterialIndex + 1}";
        Click = static () => AddressDialog.Open(PushAppData.Page);
        Alpha = 0;
        this.FadeTo(1, 0.3f).Delay(0.8f);
    }
}
