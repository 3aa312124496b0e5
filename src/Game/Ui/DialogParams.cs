/*
 * Keeps the values in one dictionary per kind, so a getter finds only what the put method of the
 * same kind stored; the put methods return this object, so calls can be chained.
 */
namespace Quillet.Game;

/// <summary>Named values that a caller passes to a dialog. A name can only be added once.</summary>
public sealed partial class DialogParams
{
    private readonly Dictionary<string, object?> objects = [];
    private readonly Dictionary<string, string?> strings = [];
    private readonly Dictionary<string, int> ints = [];
    private readonly Dictionary<string, bool> bools = [];

    public DialogParams putExtraObject(string key, object? value) => Put(objects, key, value);
    public DialogParams putExtraString(string key, string? value) => Put(strings, key, value);
    public DialogParams putExtraInt(string key, int value) => Put(ints, key, value);
    public DialogParams putExtraBool(string key, bool value) => Put(bools, key, value);

    /// <summary>
    /// The fallback replaces only a missing key; a stored null comes back as null.
    /// </summary>
    public object? getExtraObject(string key, object? fallback) => objects.GetValueOrDefault(key, fallback);
    public string? getExtraString(string key, string? fallback) => strings.GetValueOrDefault(key, fallback);
    public int getExtraInt(string key, int fallback) => ints.GetValueOrDefault(key, fallback);
    public bool getExtraBool(string key, bool fallback) => bools.GetValueOrDefault(key, fallback);

    private DialogParams Put<T>(Dictionary<string, T> values, string key, T value)
    {
        // Add throws if this dictionary already has the key, but an int and a bool may share one.
        values.Add(key, value);
        return this;
    }
}
