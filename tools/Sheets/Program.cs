using System.Text;
using Tern.Sheets;

// Turns a spreadsheet of the designers into data.
// usage: dotnet run --project tools/Sheets -- WORKBOOK json|lua|csv|keyed|xml OUTPUT
// "keyed" takes a folder and writes a file for each sheet; all others write one file.
if (args is not [var workbook, var kind, var output])
{
    Console.Error.WriteLine("usage: Sheets WORKBOOK json|lua|csv|keyed|xml OUTPUT");
    return 2;
}
try
{
    var sheets = new SExcelUtility(workbook);
    if (!sheets.HasFirst && kind is "json" or "csv" or "xml") throw new InvalidDataException($"{workbook}: the first sheet is empty.");
    var encoding = new UTF8Encoding(false);
    switch (kind)
    {
        case "json":
            sheets.ConvertToJson(output, encoding);
            break;
        case "lua":
            sheets.ConvertToLua(output, encoding);
            break;
        case "csv":
            sheets.ConvertToCSV(output, encoding);
            break;
        case "keyed":
            sheets.ConvertToCSVS(output, encoding);
            break;
        case "xml":
            sheets.ConvertToXml(output);
            break;
        default:
            Console.Error.WriteLine($"\"{kind}\" is none of json, lua, csv, keyed and xml.");
            return 2;
    }
    return 0;
}
catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException or System.Xml.XmlException
    or ExcelDataReader.Exceptions.ExcelReaderException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
