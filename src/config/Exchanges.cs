namespace Data;

public partial class ExchangeItemDefine
{
    /// <summary>Players of a VIP level pay another price until they have used it up. Whoever never has paid it has used nothing.</summary>
    public List<requireInfo> NeedsFor(long vip, long? used) =>
        requireInfosVip.FindAll(need => need.vip == vip) is { Count: > 0 } own && !(used >= own[0].limitCount) ? own : requireInfos;
}
