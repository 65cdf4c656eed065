namespace Tidecall.Content.Tables;

/// <summary>The configuration that the game plays by when no game server brings one.</summary>
public static class ConfigurationDocument
{
    private const int Version = 1;

    static ConfigurationDocument()
    {
        var tables = new TableSet(Version);
        VoyageTables.Write(tables);
        CombatTables.Write(tables);
        HeroTables.Write(tables);
        ItemTables.Write(tables);
        ShopTables.Write(tables);
        RuleTables.Write(tables);
        SettingsTable.Write(tables);
        (Json, Texts) = (tables.ToJson(), tables.Texts);
    }

    public static string Json { get; }

    /// <summary>The English names and descriptions of classes, skills, seas, gear, offers and goals, by translation key.</summary>
    public static IReadOnlyDictionary<string, string> Texts { get; }
}
