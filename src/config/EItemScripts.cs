namespace Data;

/// <summary>Rows of ItemScript that the program uses by itself.</summary>
public enum EItemScripts { Discarded = 1000, TakeIn = 1029, TakeOut = 1030 }
