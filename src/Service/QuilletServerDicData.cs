namespace Quillet.Service;

/// <summary>The response with the definitions of words from the dictionary.</summary>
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

    /// <summary>The part of speech, such as "noun". It is stored under the key "name".</summary>
    public Dictionary<string, string>? Pos { get; set; }
}
