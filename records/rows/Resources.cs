namespace LanternDrift.Records;

/// <summary>The address of a picture that other rows name by id.</summary>
public struct CDatasetRes_imageData : IRecord
{
    public int ID;
    public SStr Path;
    public int width;
    public int height;
}

/// <summary>The address of an effect that other rows name by id.</summary>
public struct CDatasetRes_prefabData : IRecord
{
    public int ID;
    public SStr Path;
}

/// <summary>A single tuning value; see <see cref="GlobalEnum.eVarIntKey"/>.</summary>
public struct CDatasetVar_intData : IRecord
{
    public int ID;
    public int Value;
}

public struct CDatasetVar_floatData : IRecord
{
    public int ID;
    public float Value;
}

public struct CDatasetValue_defaultData : IRecord
{
    public SStr ID;
    public float Value;
}

public struct CDatasetVersionData : IRecord
{
    public int ID;
    public int IntVersion;
    public SStr Version;
    public SStr DateTime;
}

public struct CDatasetJobData : IRecord
{
    public int job_id;
    public SStr job_name;
}

public struct CDatasetTraitData : IRecord
{
    public int trait_id;
    public SStr trait_name;
}
