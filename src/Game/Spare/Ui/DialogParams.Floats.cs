namespace Quillet.Game;

// Decimal numbers that a caller passes to a dialog.
public sealed partial class DialogParams
{
    private readonly Dictionary<string, float> floats = [];

    public DialogParams putExtraFloat(string key, float value) => Put(floats, key, value);
    public float getExtraFloat(string key, float fallback) => floats.GetValueOrDefault(key, fallback);
}
