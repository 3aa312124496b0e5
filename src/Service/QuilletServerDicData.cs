namespace Quillet.Service;

/// <summary>The response of the dictionary.</summary>
public sealed class QuilletServerDicData
{
    public int Code { get; set; }
    public List<QuilletServerDicWord>? Data { get; set; }
}

public sealed class QuilletServerDicWord
{
    public string? Word { get; set; }
    public List<QuilletServerDicWordDef>? Def { get; set; }
}

public sealed class QuilletServerDicWordDef
{
    public string? Src { get; set; }
    public string? Txt { get; set; }

    /// <summary>Has the part of speech under the key "name".</summary>
    public Dictionary<string, string>? Pos { get; set; }
}
