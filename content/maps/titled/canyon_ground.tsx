<?xml version="1.0" encoding="UTF-8"?>
<tileset name="canyon_ground" tilewidth="124" tileheight="106" tilecount="11" columns="0">
 <tileoffset x="-2" y="16"/>
 <tile id="0"><properties><property name="id" value="1"/></properties><image source="canyon/turf1.png"/></tile>
 <tile id="1"><properties><property name="id" value="1"/></properties><image source="canyon/turf2.png"/></tile>
 <tile id="2"><properties><property name="id" value="1"/></properties><image source="canyon/turf3.png"/></tile>
 <tile id="3"><properties><property name="id" value="1"/></properties><image source="canyon/road.png"/></tile>
 <tile id="4"><properties><property name="id" value="1"/></properties><image source="canyon/cobbles1.png"/></tile>
 <tile id="5"><properties><property name="id" value="1"/></properties><image source="canyon/bridge.png"/></tile>
 <tile id="6"><properties><property name="id" value="2"/></properties><image source="canyon/scree1.png"/></tile>
 <tile id="7"><properties><property name="id" value="2"/></properties><image source="canyon/scree2.png"/></tile>
 <tile id="8"><properties><property name="id" value="3"/></properties><image source="canyon/cobbles1.png"/></tile>
 <tile id="9"><properties><property name="id" value="3"/></properties><image source="canyon/cobbles2.png"/></tile>
 <tile id="10"><image source="canyon/water.png"/></tile>
</tileset>
