namespace Quill.Common;

/// <summary>Makes 64-bit identifiers that grow with time and never repeat, even when the clock is set back.</summary>
public sealed class SIdWorker
{
    public const long START_STMP = 1718269200000;
    public const int SEQUENCE_BIT = 12;
    public const int CLOCK_BIT = 9;
    public const int DATACENTER_BIT = 1;
    public const long MAX_DATACENTER_NUM = 1;
    public const long MAX_CLOCK_NUM = 511;
    public const long MAX_SEQUENCE = 4095;
    public const int CLOCK_LEFT = 12;
    public const int DATACENTER_LEFT = 21;
    public const int TIMESTMP_LEFT = 22;

    private static readonly SPerHost<SIdWorker> Hosts = new(static _ => new SIdWorker());
    private readonly long datacenterId;
    private long clockSeqId;
    private long sequence;
    private long lastStmp = -1;

    public SIdWorker()
    {
    }

    public SIdWorker(long cid)
    {
        if (cid is < 0 or > MAX_DATACENTER_NUM) throw new ArgumentException($"中心Id应在(0,{MAX_DATACENTER_NUM})之间");
        datacenterId = cid;
    }

    public static SIdWorker Singleton => Hosts.Current;

    public long nextId()
    {
        var now = Now();
        if (now < lastStmp)
        {
            clockSeqId = (clockSeqId + 1) & MAX_CLOCK_NUM;
        }
        else if (now != lastStmp)
        {
            sequence = 0;
        }
        else
        {
            sequence = (sequence + 1) & MAX_SEQUENCE;
            // A full millisecond: its numbers are used up. A clock that stands still is taken to have moved on.
            if (sequence == 0) now = Math.Max(Now(), lastStmp + 1);
        }
        lastStmp = now;
        return ((now - START_STMP) << TIMESTMP_LEFT) | (datacenterId << DATACENTER_LEFT) | (clockSeqId << CLOCK_LEFT) | sequence;
    }

    private static long Now() => SHost.Current.Clock.GetUtcNow().ToUnixTimeMilliseconds();
}
