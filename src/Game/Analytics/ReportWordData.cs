namespace Quillet.Game;

/// <summary>Which words are collected for reports.</summary>
public sealed class ReportWordData;
