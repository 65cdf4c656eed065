/*
 * Describes a choice of targets by who is eligible, how they are sorted and how many are taken,
 * and turns it into the JSON text of a selector.
 */
using System.Text.Json.Nodes;

namespace Tidecall.Content.Combat;

/// <summary>Whom a skill picks. A count of 0 takes everybody.</summary>
public sealed class Targets(string[] providers, int count, JsonObject? sorter = null, bool descending = false)
{
    private static readonly string[] Foes = ["EnemiesObjectProvider"];
    private static readonly string[] Friends = ["SelfObjectProvider", "AlliesObjectProvider"];

    public static Targets AllFoes => new(Foes, 0);
    public static Targets WholeCrew => new(Friends, 0);
    /// <summary>
    /// Sorted descending by maximum health, so the largest comes first and the count of 1 takes it.
    /// </summary>
    public static Targets BiggestFoe => new(Foes, 1, Script.Object("HPSorter", new { OperationMode = "MaxHP" }), descending: true);
    /// <summary>
    /// Sorted ascending, so the lowest health ratio comes first.
    /// </summary>
    public static Targets WeakestFriend => new(Friends, 1, Script.Object("HPSorter", new { OperationMode = "Ratio" }));

    public bool IsSingle => count == 1;

    public static Targets NearestFoes(int count) => new(Foes, count, Script.Object("DistanceSorter"));

    public static Targets RandomFoes(int count) => new(Foes, count, Script.Object("RandomEntitySorter"));

    /// <summary>The selector that puts the entity, or the list of them, into a parameter.</summary>
    public string Selector(string value)
    {
        var objectList = providers.Select(provider => Script.Object(provider));
        JsonObject[] sortList = sorter is null ? [] : [sorter];
        // A count of 1 fills the parameter with one entity, any other count with a list.
        // NearestFoes(1) therefore gives a single entity and NearestFoes(3) a list, so a script
        // that reads the parameter must agree with IsSingle.
        return IsSingle
            ? Script.Text("SelectSingleEntity", new { objectList, sortList, sortDescending = descending, value })
            : Script.Text("SelectMultipleEntities", new { objectList, sortList, sortDescending = descending, count, value });
    }
}
