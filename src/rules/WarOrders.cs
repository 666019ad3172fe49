namespace Rules;

/// <summary>How far the war order rises on a day.</summary>
public static class WarOrders
{
    extension(RoleAttr role)
    {
        /// <summary>How much experience the day still has room for.</summary>
        public long WarOrderRoom(Configs tables) =>
            role.warOrder is { } order ? (tables.GetWarOrderByID(order.level)?.dailyExpLimit ?? 0) - order.dayGetExp : 0;
    }
}
