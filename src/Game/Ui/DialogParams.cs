namespace Quillet.Game;

/// <summary>Named values that a caller passes to a dialog. A name can only be added once.</summary>
public sealed class DialogParams
{
    private readonly Dictionary<string, object?> externObject = [];
    private readonly Dictionary<string, string?> externString = [];
    private readonly Dictionary<string, int> externInt = [];
    private readonly Dictionary<string, float> externFloat = [];
    private readonly Dictionary<string, bool> externBool = [];

    public DialogParams putExtraObject(string key, object? value) => Put(externObject, key, value);
    public DialogParams putExtraString(string key, string? value) => Put(externString, key, value);
    public DialogParams putExtraInt(string key, int value) => Put(externInt, key, value);
    public DialogParams putExtraFloat(string key, float value) => Put(externFloat, key, value);
    public DialogParams putExtraBool(string key, bool value) => Put(externBool, key, value);

    public object? getExtraObject(string key, object? defValue) => externObject.GetValueOrDefault(key, defValue);
    public string? getExtraString(string key, string? defValue) => externString.GetValueOrDefault(key, defValue);
    public int getExtraInt(string key, int defValue) => externInt.GetValueOrDefault(key, defValue);
    public float getExtraFloat(string key, float defValue) => externFloat.GetValueOrDefault(key, defValue);
    public bool getExtraBool(string key, bool defValue) => externBool.GetValueOrDefault(key, defValue);

    private DialogParams Put<T>(Dictionary<string, T> values, string key, T value)
    {
        values.Add(key, value);
        return this;
    }
}
