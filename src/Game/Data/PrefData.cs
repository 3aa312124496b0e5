namespace Quillet.Game;

/// <summary>
/// Caches one stored value: reads it when the object is created, and writes it whenever <see cref="Value"/> is set. Two objects with the same key
/// don't notice each other's changes until the next start.
/// </summary>
public abstract class PrefData<T>
{
    private readonly string key;
    private T data;

    protected PrefData(string key, T defaultValue)
    {
        this.key = key;
        data = Get(key, defaultValue);
    }

    public T Value
    {
        get => data;
        set
        {
            Set(key, value);
            data = value;
        }
    }

    /// <summary>Changes the value in memory without storing it.</summary>
    public void SetValue(T value) => data = value;

    public void Save() => Set(key, data);

    protected abstract T Get(string key, T defVal);
    protected abstract void Set(string key, T val);
}

public sealed class IntPrefData(string key, int defaultValue) : PrefData<int>(key, defaultValue)
{
    protected override int Get(string key, int defVal) => UPlayerPrefs.GetInt(key, defVal);
    protected override void Set(string key, int val)
    {
        if (val != Value) UPlayerPrefs.SetInt(key, val);
    }
}

public sealed class FloatPrefData(string key, float defaultValue) : PrefData<float>(key, defaultValue)
{
    protected override float Get(string key, float defVal) => UPlayerPrefs.GetFloat(key, defVal);
    protected override void Set(string key, float val) => UPlayerPrefs.SetFloat(key, val);
}

public sealed class DoublePrefData(string key, double defaultValue) : PrefData<double>(key, defaultValue)
{
    protected override double Get(string key, double defVal) => UPlayerPrefs.GetDouble(key, defVal);
    protected override void Set(string key, double val) => UPlayerPrefs.SetDouble(key, val);
}

public sealed class BoolPrefData(string key, bool defaultValue) : PrefData<bool>(key, defaultValue)
{
    protected override bool Get(string key, bool defVal) => UPlayerPrefs.GetBool(key, defVal);
    protected override void Set(string key, bool val)
    {
        if (val != Value) UPlayerPrefs.SetBool(key, val);
    }
}

/// <summary>Like <see cref="BoolPrefData"/>, but stored through <see cref="CPlayerPrefs"/>, under a key with a prefix.</summary>
public sealed class CBoolPrefData(string key, bool defaultValue) : PrefData<bool>(key, defaultValue)
{
    protected override bool Get(string key, bool defVal) => CPlayerPrefs.GetBool(key, defVal);
    protected override void Set(string key, bool val)
    {
        if (val != Value) CPlayerPrefs.SetBool(key, val);
    }
}

public sealed class StringPrefData(string key, string? defaultValue) : PrefData<string?>(key, defaultValue)
{
    protected override string? Get(string key, string? defVal) => UPlayerPrefs.HasKey(key) ? UPlayerPrefs.GetString(key) : defVal;
    protected override void Set(string key, string? val)
    {
        if (val is null) UPlayerPrefs.DeleteKey(key);
        else UPlayerPrefs.SetString(key, val);
    }
}

public sealed class DatePrefData(string key, DateTime defaultValue) : PrefData<DateTime>(key, defaultValue)
{
    protected override DateTime Get(string key, DateTime defVal) => UPlayerPrefs.GetDate(key, defVal);
    protected override void Set(string key, DateTime val) => UPlayerPrefs.SetDate(key, val);
}

/// <summary>Stores an object as JSON. Changes within the object are only stored when <see cref="PrefData{T}.Value"/> is set again.</summary>
public sealed class ObjectPrefData<T>(string key, T defaultValue) : PrefData<T>(key, defaultValue)
{
    protected override T Get(string key, T defVal) => UPlayerPrefs.GetObject(key, defVal);
    protected override void Set(string key, T val)
    {
        if (val is null) UPlayerPrefs.DeleteKey(key);
        else UPlayerPrefs.SetObject(key, val);
    }
}
