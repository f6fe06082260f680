<?xml version="1.0" encoding="UTF-8"?>
<tileset name="camp_ground" tilewidth="124" tileheight="106" tilecount="11" columns="0">
 <tileoffset x="-2" y="16"/>
 <tile id="0"><properties><property name="id" value="1"/></properties><image source="camp/turf1.png"/></tile>
 <tile id="1"><properties><property name="id" value="1"/></properties><image source="camp/turf2.png"/></tile>
 <tile id="2"><properties><property name="id" value="1"/></properties><image source="camp/turf3.png"/></tile>
 <tile id="3"><properties><property name="id" value="1"/></properties><image source="camp/road.png"/></tile>
 <tile id="4"><properties><property name="id" value="1"/></properties><image source="camp/crops.png"/></tile>
 <tile id="5"><properties><property name="id" value="1"/></properties><image source="camp/bridge.png"/></tile>
 <tile id="6"><properties><property name="id" value="2"/></properties><image source="camp/scree1.png"/></tile>
 <tile id="7"><properties><property name="id" value="2"/></properties><image source="camp/scree2.png"/></tile>
 <tile id="8"><properties><property name="id" value="3"/></properties><image source="camp/cobbles1.png"/></tile>
 <tile id="9"><properties><property name="id" value="3"/></properties><image source="camp/cobbles2.png"/></tile>
 <tile id="10"><image source="camp/water.png"/></tile>
</tileset>
