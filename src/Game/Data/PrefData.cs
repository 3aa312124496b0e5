namespace Quillet.Game;

/// <summary>
/// A stored value that is read once, and written whenever <see cref="Value"/> is set. Don't create two objects for the same key: neither of them would
/// notice the other's changes.
/// </summary>
public abstract class PrefData<T>
{
    private readonly string key;
    private T cachedValue;

    protected PrefData(string key, T defaultValue)
    {
        this.key = key;
        cachedValue = Read(key, defaultValue);
    }

    public T Value
    {
        get => cachedValue;
        set
        {
            Write(key, value);
            cachedValue = value;
        }
    }

    /// <summary>Changes the value in memory without storing it.</summary>
    public void SetValue(T value) => cachedValue = value;

    public void Save() => Write(key, cachedValue);

    protected abstract T Read(string key, T defaultValue);
    protected abstract void Write(string key, T value);
}

public sealed class IntPrefData(string key, int defaultValue) : PrefData<int>(key, defaultValue)
{
    protected override int Read(string key, int defaultValue) => UPlayerPrefs.GetInt(key, defaultValue);
    protected override void Write(string key, int value)
    {
        if (value != Value) UPlayerPrefs.SetInt(key, value);
    }
}

public sealed class FloatPrefData(string key, float defaultValue) : PrefData<float>(key, defaultValue)
{
    protected override float Read(string key, float defaultValue) => UPlayerPrefs.GetFloat(key, defaultValue);
    protected override void Write(string key, float value) => UPlayerPrefs.SetFloat(key, value);
}

public sealed class DoublePrefData(string key, double defaultValue) : PrefData<double>(key, defaultValue)
{
    protected override double Read(string key, double defaultValue) => UPlayerPrefs.GetDouble(key, defaultValue);
    protected override void Write(string key, double value) => UPlayerPrefs.SetDouble(key, value);
}

public sealed class BoolPrefData(string key, bool defaultValue) : PrefData<bool>(key, defaultValue)
{
    protected override bool Read(string key, bool defaultValue) => UPlayerPrefs.GetBool(key, defaultValue);
    protected override void Write(string key, bool value)
    {
        if (value != Value) UPlayerPrefs.SetBool(key, value);
    }
}

/// <summary>Like <see cref="BoolPrefData"/>, but stored with <see cref="CPlayerPrefs"/>, which adds a prefix to the key.</summary>
public sealed class CBoolPrefData(string key, bool defaultValue) : PrefData<bool>(key, defaultValue)
{
    protected override bool Read(string key, bool defaultValue) => CPlayerPrefs.GetBool(key, defaultValue);
    protected override void Write(string key, bool value)
    {
        if (value != Value) CPlayerPrefs.SetBool(key, value);
    }
}

public sealed class StringPrefData(string key, string? defaultValue) : PrefData<string?>(key, defaultValue)
{
    protected override string? Read(string key, string? defaultValue) => UPlayerPrefs.HasKey(key) ? UPlayerPrefs.GetString(key) : defaultValue;
    protected override void Write(string key, string? value)
    {
        if (value is null) UPlayerPrefs.DeleteKey(key);
        else UPlayerPrefs.SetString(key, value);
    }
}

public sealed class DatePrefData(string key, DateTime defaultValue) : PrefData<DateTime>(key, defaultValue)
{
    protected override DateTime Read(string key, DateTime defaultValue) => UPlayerPrefs.GetDate(key, defaultValue);
    protected override void Write(string key, DateTime value) => UPlayerPrefs.SetDate(key, value);
}

/// <summary>Stores an object as JSON. After changing a part of the object, set <see cref="PrefData{T}.Value"/> again to store the change.</summary>
public sealed class ObjectPrefData<T>(string key, T defaultValue) : PrefData<T>(key, defaultValue)
{
    protected override T Read(string key, T defaultValue) => UPlayerPrefs.GetObject(key, defaultValue);
    protected override void Write(string key, T value)
    {
        if (value is null) UPlayerPrefs.DeleteKey(key);
        else UPlayerPrefs.SetObject(key, value);
    }
}
